import { openPost, openVideos } from '../routes'
import type { FeedMessage } from './feedMessages'

/** The post that a message is about. Only some lists say whether it is a video. */
export const openMessageTarget = ({ target: id, urlType }: Pick<FeedMessage, 'target' | 'urlType'>) =>
  urlType === 1 ? openVideos({ id }) : openPost({ id })
