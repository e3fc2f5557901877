import { BaseController } from '@/framework/controllers/BaseController'
import { AppEventBus } from '@/net/appEventBus'
import { fetchCourseIndex, type CourseListItem } from '../courseIndex'

/** What the search page emits once it has taken a new keyword. */
export const searchSchool = 'searchSchool'

/** The courses of one category that match the keyword of the page. */
export class SchoolSearchTabController extends BaseController {
  /** "" for all categories. */
  categoryId = ''
  /** The page's search: its keyword is read anew each time. */
  search = { keyword: '' }
  courses: CourseListItem[] = []

  private stopListening = () => {}

  protected override async load() {
    const query = { globalCategoryId: this.categoryId, keyword: this.search.keyword }
    this.courses = (await fetchCourseIndex(query)).courseList ?? []
  }

  override onReady() {
    super.onReady()
    const searchAgain = () => void this.loadAndMarkCompleted()
    AppEventBus.on(searchSchool, searchAgain)
    this.stopListening = () => AppEventBus.off(searchSchool, searchAgain)
  }

  override onClose() {
    this.stopListening()
  }
}
