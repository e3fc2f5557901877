import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import type { Post } from '../postRecords'
import CommentSheet from './CommentSheet.vue'

export const showCommentSheet = (post: Post) =>
  showAppBottomSheet(CommentSheet, { post }, { radius: 16, bottomInset: false })
