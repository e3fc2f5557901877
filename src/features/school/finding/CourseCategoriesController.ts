import { BaseController } from '@/framework/controllers/BaseController'
import { BizCategory, BizType, fetchCategoryList } from '@/shared/bizCategories'

const all = BizCategory.make({ id: '', name: '全部' })

/** The kinds of courses. All together are the first. */
export class CourseCategoriesController extends BaseController {
  categories = [all]

  protected override async load() {
    this.categories = [all, ...(await fetchCategoryList(BizType.course))]
  }
}
