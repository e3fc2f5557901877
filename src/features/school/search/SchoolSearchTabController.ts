import { PagedListController } from '@/framework/controllers/PagedListController'
import { fetchCourseIndex, type CourseListItem } from '../courseIndex'

/** The courses of one category that match the keyword of the page. */
export class SchoolSearchTabController extends PagedListController<CourseListItem> {
  protected readonly key = 'id'
  /** "" for all categories. */
  categoryId = ''
  override filter = ''

  /** They come all at once. */
  protected async fetchPage() {
    const { categoryId: globalCategoryId, filter: keyword } = this
    return (await fetchCourseIndex({ globalCategoryId, keyword })).courseList
  }
}
