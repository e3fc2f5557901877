import { defineAsyncComponent, type Component } from 'vue'
import HomeTabPage from './HomeTabPage.vue'

export interface TabItem {
  title: string
  icon: string
  selectedIcon: string
  page: Component
}

const comingTab = defineAsyncComponent(() => import('./ComingTabPage.vue'))

export const mainTabItems: TabItem[] = [
  {
    title: '首页',
    icon: 'icon-[ri--home-5-line]',
    selectedIcon: 'icon-[ri--home-5-fill]',
    page: HomeTabPage,
  },
  {
    title: '社区生活',
    icon: 'icon-[ri--community-line]',
    selectedIcon: 'icon-[ri--community-fill]',
    page: comingTab,
  },
  {
    title: '消息',
    icon: 'icon-[ri--chat-3-line]',
    selectedIcon: 'icon-[ri--chat-3-fill]',
    page: comingTab,
  },
  {
    title: '我的',
    icon: 'icon-[ri--user-3-line]',
    selectedIcon: 'icon-[ri--user-3-fill]',
    page: defineAsyncComponent(() => import('@/account/mine/MineTabPage.vue')),
  },
]

export const messagesTab = 2
