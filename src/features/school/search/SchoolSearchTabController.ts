import { PagedListController } from '@/framework/controllers/PagedListController'
import { fetchCourseIndex, type CourseListItem } from '../courseIndex'

export class SchoolSearchTabController extends PagedListController<CourseListItem> {
  protected readonly key = 'id'
  categoryId = ''
  override filter = ''

  protected async fetchPage() {
    const { categoryId: globalCategoryId, filter: keyword } = this
    return (await fetchCourseIndex({ globalCategoryId, keyword })).courseList
  }
}
