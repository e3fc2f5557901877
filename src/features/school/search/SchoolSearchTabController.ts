import { BaseController } from '@/framework/controllers/BaseController'
import { fetchCourseIndex, type CourseListItem } from '../courseIndex'

/** The courses of one category that match the keyword of the page. */
export class SchoolSearchTabController extends BaseController {
  /** "" for all categories. */
  categoryId = ''
  keyword = ''
  courses: CourseListItem[] = []

  protected override async load() {
    const { categoryId, keyword } = this
    this.courses = (await fetchCourseIndex({ globalCategoryId: categoryId, keyword })).courseList ?? []
  }

  search(keyword: string) {
    this.keyword = keyword
    return this.loadAndMarkCompleted()
  }
}
