import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import type { Post } from '../postRecords'
import CommentSheet from './CommentSheet.vue'

/** The comments on a post, over the page that shows it. */
export const showCommentSheet = (post: Post) =>
  showAppBottomSheet(CommentSheet, { post }, { radius: 16, bottomInset: false })
