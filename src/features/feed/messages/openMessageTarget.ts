import { openPost, openVideos } from '../routes'
import type { FeedMessage } from './feedMessages'

/** Opens the post of a message. Only some responses say whether it is a video. */
export const openMessageTarget = ({ target: id, urlType }: Pick<FeedMessage, 'target' | 'urlType'>) =>
  urlType === 1 ? openVideos({ id }) : openPost({ id })
