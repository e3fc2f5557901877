import HomeLine from '~icons/ri/home-5-line'
import HomeFill from '~icons/ri/home-5-fill'
import CommunityLine from '~icons/ri/community-line'
import CommunityFill from '~icons/ri/community-fill'
import ChatLine from '~icons/ri/chat-3-line'
import ChatFill from '~icons/ri/chat-3-fill'
import UserLine from '~icons/ri/user-3-line'
import UserFill from '~icons/ri/user-3-fill'
import type { Component } from 'vue'
import { feedPages } from '@/features/feed/routes'
import HomePage from '../home/HomePage.vue'

interface TabItem {
  title: string
  icon: Component
  selectedIcon: Component
  page: () => Promise<{ default: Component }>
}

/** It comes with the app itself. */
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

export const messagesTab = 2

/** Whenever the phone has nothing to do: so the first tap on a tab or on a post shows its page at once. */
export async function fetchTabs() {
  for (const { page } of [...mainTabItems, feedPages.post, feedPages.videos]) {
    await new Promise((resolve) => requestIdleCallback(resolve))
    await page().catch(() => {})
  }
}
