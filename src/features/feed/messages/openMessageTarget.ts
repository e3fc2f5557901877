import { openPost, openVideos } from '../routes'
import type { FeedMessage } from './feedMessages'

/** Only some responses say whether the post is a video. */
export const openMessageTarget = ({ target: id, urlType }: Pick<FeedMessage, 'target' | 'urlType'>) =>
  urlType === 1 ? openVideos({ id }) : openPost({ id })
