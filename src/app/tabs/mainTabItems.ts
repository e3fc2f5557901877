import HomeLine from '~icons/ri/home-5-line'
import HomeFill from '~icons/ri/home-5-fill'
import CommunityLine from '~icons/ri/community-line'
import CommunityFill from '~icons/ri/community-fill'
import ChatLine from '~icons/ri/chat-3-line'
import ChatFill from '~icons/ri/chat-3-fill'
import UserLine from '~icons/ri/user-3-line'
import UserFill from '~icons/ri/user-3-fill'
import { defineAsyncComponent, type Component } from 'vue'
import ComingTabPage from './ComingTabPage.vue'

export interface TabItem {
  title: string
  icon: Component
  selectedIcon: Component
  page: Component
}

export const mainTabItems: TabItem[] = [
  {
    title: '首页',
    icon: HomeLine,
    selectedIcon: HomeFill,
    page: ComingTabPage,
  },
  {
    title: '社区生活',
    icon: CommunityLine,
    selectedIcon: CommunityFill,
    page: ComingTabPage,
  },
  {
    title: '消息',
    icon: ChatLine,
    selectedIcon: ChatFill,
    page: ComingTabPage,
  },
  {
    title: '我的',
    icon: UserLine,
    selectedIcon: UserFill,
    page: defineAsyncComponent(() => import('@/account/mine/MineTabPage.vue')),
  },
]

export const messagesTab = 2
