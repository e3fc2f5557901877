/*
 * Defines the entries of the post editor and converts them in both directions: `entriesOfPost` and
 * `entriesOfDraft` read what the server sent, and `postJson` builds what is sent to it.
 * `postWriting.ts` also runs a server post through both steps to compare it with an outgoing one,
 * so a change to one direction has to suit the other.
 */
import { isJsonMap } from '@/data/json'
import { id, lenient, readableItems, record, text, type RecordOf } from '@/data/records'
import { parseNumber } from '@/data/parsing'
import { RemoteMediaItem } from '@/media/grids/mediaItems'
import type { Activity } from '@/shared/activities/activityRecords'
import type { SchoolCourse } from '@/shared/courses/SchoolCourse'
import { TopicTag } from '@/shared/topics/topicTags'
import type { PostDraft } from '../drafts/postDrafts'
import type { Post } from '../postRecords'

export const PostPlace = record({
  name: lenient(text),
  address: lenient(text),
  lat: lenient(text),
  lon: lenient(text),
})
export type PostPlace = RecordOf<typeof PostPlace>

/**
 * Returns null unless both coordinates can be parsed as numbers. A zone with a name but without
 * `lat` is therefore dropped, since a missing side is parsed as an empty text.
 */
export function placeOf(zone: unknown): PostPlace | null {
  if (!isJsonMap(zone)) return null
  const place = PostPlace.fromJson(zone)
  const isOnMap = [place.lat, place.lon].every((side) => parseNumber(side ?? '') !== null)
  return isOnMap ? place : null
}

export type LinkedActivity = Pick<Activity, 'id' | 'indexImg' | 'activityName'>

export interface PostEntries {
  media: RemoteMediaItem[]
  title: string
  content: string
  topics: TopicTag[]
  activities: LinkedActivity[]
  courses: SchoolCourse[]
  place: PostPlace | null
}

const PostTopic = record({ topicId: id, topicName: text })

/**
 * Type 0 means pictures, one item per address. Every other type is read as a video, of which the
 * first address counts and `cover` becomes the preview.
 */
function restoreMedia({ cover, mediasType, mediasVOs }: Pick<Post, 'cover' | 'mediasType' | 'mediasVOs'>) {
  if (mediasType === 0) return mediasVOs.map((address) => new RemoteMediaItem(address))
  return mediasVOs.slice(0, 1).map((address) => new RemoteMediaItem(address, cover, true))
}

const common = (post: Post | PostDraft) => ({
  media: restoreMedia(post),
  title: post.title ?? '',
  content: post.content ?? '',
  place: placeOf(post.zone),
})

export const entriesOfPost = (post: Post): PostEntries => ({
  ...common(post),
  topics: readableItems(PostTopic)
    .read(post.topicList)
    .map(({ topicId, topicName }) => TopicTag.make({ id: topicId, name: topicName })),
  activities: post.activityVOS,
  courses: post.courseVOS,
})

/** The server doesn't store the courses of a draft. */
export const entriesOfDraft = (draft: PostDraft): PostEntries => ({
  ...common(draft),
  topics: draft.topicIds.map((id) => TopicTag.make({ id })),
  activities: draft.activities,
  courses: [],
})

/**
 * Skips null and empty texts, so the ids 3, null and 5 become `3,5` without a gap.
 */
const joined = (texts: (string | null)[]) => texts.filter(Boolean).join(',')
const idsOf = (items: { id: string | null }[]) => joined(items.map(({ id }) => id))

/** A video can't be combined with other media. */
export function postJson({ media, title, content, topics, activities, courses, place }: PostEntries) {
  // The first item decides the type. If it is a video, its address alone is sent. Otherwise the
  // addresses of all items are joined, and the first one's preview becomes the cover.
  const [first] = media
  // An empty list or a missing place adds no key at all, because spreading 0, null or undefined
  // adds nothing. Readers of `PostJson` must expect `topicId`, `tids`, `cids`, `zone` and the
  // media fields to be absent.
  return {
    ...(first && {
      mediasType: first.isVideo ? 1 : 0,
      medias: first.isVideo ? first.url : joined(media.map(({ url }) => url)),
      cover: first.preview,
    }),
    title,
    content,
    ...(topics.length && { topicId: idsOf(topics) }),
    ...(activities.length && { tids: idsOf(activities) }),
    ...(courses.length && { cids: idsOf(courses) }),
    ...(place && { zone: place }),
  }
}
export type PostJson = ReturnType<typeof postJson>
