import { accountRoutes } from './account/account.ts'
import { addressRoutes } from './account/addresses.ts'
import { profileRoutes } from './account/profiles.ts'
import { activities } from './activities/activities.ts'
import { advertisementRoutes } from './app/advertisement.ts'
import { bannerRoutes } from './app/banners.ts'
import { informationRoutes } from './app/information.ts'
import { platformRoutes } from './app/platforms.ts'
import { scanningRoutes } from './app/scanning.ts'
import { versionRoutes } from './app/versions.ts'
import { webPageRoutes } from './app/webPages.ts'
import { booking } from './booking/booking.ts'
import { chat } from './chat/chat.ts'
import { community } from './community/communities.ts'
import { couponRoutes } from './coupons/coupons.ts'
import type { Feature } from './feature.ts'
import { activityVideoRoutes } from './feed/activityVideos.ts'
import { commentRoutes } from './feed/comments.ts'
import { feedRoutes } from './feed/feed.ts'
import { feedMessages } from './feed/feedMessages.ts'
import { postWritingRoutes } from './feed/writing.ts'
import { food } from './food/food.ts'
import { maintenance } from './maintenance/maintenance.ts'
import { pictureRoutes } from './media/pictures.ts'
import { uploadRoutes } from './media/uploads.ts'
import { videoRoutes } from './media/videos.ts'
import { merchants } from './merchants/merchants.ts'
import { codeRoutes } from './orders/codes.ts'
import { orderRoutes } from './orders/orders.ts'
import { pointRoutes } from './points/points.ts'
import { reviewRoutes } from './reviews/reviews.ts'
import { school } from './school/school.ts'
import { shop } from './shop/shop.ts'
import { unions } from './unions/unions.ts'
import { volunteers } from './volunteers/volunteers.ts'
import { paymentRoutes } from './wallet/payments.ts'
import { walletRoutes } from './wallet/wallet.ts'

export const features: Feature[] = [
  { routes: { ...accountRoutes, ...addressRoutes, ...profileRoutes } },
  activities,
  { routes: { ...advertisementRoutes, ...bannerRoutes, ...informationRoutes, ...platformRoutes } },
  { routes: { ...scanningRoutes, ...versionRoutes, ...webPageRoutes } },
  booking,
  chat,
  community,
  { routes: couponRoutes },
  {
    routes: { ...feedRoutes, ...commentRoutes, ...postWritingRoutes, ...activityVideoRoutes },
    links: { 一个活动的视频: '/mediaPage?id=2' },
  },
  feedMessages,
  food,
  maintenance,
  { routes: { ...pictureRoutes, ...uploadRoutes, ...videoRoutes } },
  merchants,
  { routes: { ...codeRoutes, ...orderRoutes } },
  { routes: pointRoutes },
  { routes: reviewRoutes },
  school,
  shop,
  unions,
  volunteers,
  { routes: { ...paymentRoutes, ...walletRoutes } },
]
