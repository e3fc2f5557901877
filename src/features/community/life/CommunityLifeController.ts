import { watch } from 'vue'
import { BaseController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { loadParts } from '@/framework/controllers/loadParts'
import { reportError } from '@/framework/reportError'
import { BannerListType, fetchBannerList, type Banner } from '@/shared/banners'
import { currentCommunity } from '@/shared/community/currentCommunity'
import type { SchoolCourse } from '@/shared/courses/SchoolCourse'
import { fetchActivityIndexPage, fetchRecommendCourses, type InvitedActivity } from './lifeRequests'

export class CommunityLifeController extends BaseController {
  banners: Banner[] | null = null
  activities: InvitedActivity[] | null = null
  courses: SchoolCourse[] | null = null

  override onInit() {
    watch(
      () => currentCommunity.id,
      () => {
        this.courses = null
        this.askNewest('courses', () => this.loadCourses()).catch(reportError)
      },
    )
  }

  protected override load() {
    return loadParts([this.loadBanners(), this.loadActivities(), this.loadCourses()])
  }

  onPullRefresh() {
    void this.loadAndMarkCompleted()
  }

  private async loadBanners() {
    try {
      this.banners = await fetchBannerList(BannerListType.community)
    } finally {
      this.banners ??= []
    }
  }

  private async loadActivities() {
    try {
      this.activities = await fetchActivityIndexPage()
    } finally {
      this.activities ??= []
    }
  }

  private async loadCourses() {
    const { id } = currentCommunity
    const isNewest = () => id === currentCommunity.id
    try {
      const courses = await fetchRecommendCourses(id)
      if (isNewest()) this.courses = courses
    } finally {
      if (isNewest()) this.courses ??= []
    }
  }

  protected override watches(): Marker[] {
    return ['online']
  }
}
