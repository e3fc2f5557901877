/*
 * Defines the four main tabs and preloads the pages that are likely to be opened next. A tab's
 * position in the list is its index, which MainTabController uses for its current tab. The home
 * page is part of this module's code, while the other tabs are imported when their loader is
 * called.
 */
import HomeLine from '~icons/ri/home-5-line'
import HomeFill from '~icons/ri/home-5-fill'
import CommunityLine from '~icons/ri/community-line'
import CommunityFill from '~icons/ri/community-fill'
import ChatLine from '~icons/ri/chat-3-line'
import ChatFill from '~icons/ri/chat-3-fill'
import UserLine from '~icons/ri/user-3-line'
import UserFill from '~icons/ri/user-3-fill'
import type { Component } from 'vue'
import { activityPages } from '@/features/activities/routes'
import { bookingPages } from '@/features/booking/routes'
import { feedPages } from '@/features/feed/routes'
import { merchantPages } from '@/features/merchants/routes'
import { schoolPages } from '@/features/school/routes'
import { shopPages } from '@/features/shop/routes'
import { loadPage, type LoadPage } from '@/framework/navigation/pageCode'
import HomePage from '../home/HomePage.vue'

interface TabItem {
  title: string
  icon: Component
  selectedIcon: Component
  page: LoadPage
}

/**
 * Wraps the component in the shape of a dynamic import, so that home has the same kind of loader
 * as the other tabs.
 */
const homeTab = async () => ({ default: HomePage })

export const mainTabItems: TabItem[] = [
  {
    title: '首页',
    icon: HomeLine,
    selectedIcon: HomeFill,
    page: homeTab,
  },
  {
    title: '社区生活',
    icon: CommunityLine,
    selectedIcon: CommunityFill,
    page: () => import('@/features/community/life/CommunityLifePage.vue'),
  },
  {
    title: '消息',
    icon: ChatLine,
    selectedIcon: ChatFill,
    page: () => import('@/features/chat/tab/MessagesTabPage.vue'),
  },
  {
    title: '我的',
    icon: UserLine,
    selectedIcon: UserFill,
    page: () => import('@/features/account/mine/MineTabPage.vue'),
  },
]

/**
 * Both numbers are positions in mainTabItems and must change with its order.
 */
export const messagesTab = 2
export const mineTab = 3

/**
 * Tabs and routes can be mixed here because only their page loader is used.
 */
const likelyPages = [
  ...mainTabItems,
  feedPages.post,
  feedPages.videos,
  activityPages.detail,
  schoolPages.course,
  bookingPages.detail,
  shopPages.product,
  merchantPages.restaurant,
  merchantPages.spot,
]

export async function fetchLikelyPages() {
  for (const { page } of likelyPages) {
    // Waits for an idle moment before each page, so the pages load one by one between other work.
    await new Promise((resolve) => requestIdleCallback(resolve))
    await loadPage(page).catch(() => {})
  }
}
