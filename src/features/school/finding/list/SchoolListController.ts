import type { Marker } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { fetchCourseIndex, type CourseListItem } from '../../courseIndex'

export class SchoolListController extends PagedListController<CourseListItem> {
  protected readonly key = 'id'
  communityId = ''
  categoryId = ''

  protected async fetchPage() {
    const { communityId, categoryId: globalCategoryId } = this
    return (await fetchCourseIndex({ keyword: '', communityId, globalCategoryId })).courseList
  }

  protected override watches(): Marker[] {
    return ['courses']
  }
}
