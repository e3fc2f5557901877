import { BaseController } from '@/framework/controllers/BaseController'
import { BizCategory, BizType, fetchCategoryList } from '@/shared/bizCategories'

const all = BizCategory.make({ id: '', name: '全部' })

export class CourseCategoriesController extends BaseController {
  categories = [all]

  protected override async load() {
    this.categories = [all, ...(await fetchCategoryList(BizType.course))]
  }
}
