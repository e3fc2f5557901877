/*
 * Defines the stickers that the app can display and finds the one that a message refers to. The
 * `~icons` imports become Vue components at build time, so a new sticker needs an import as well
 * as an entry in the list. Messages carry only the set number and the name, and the picture and
 * label come from here.
 */
import type { Component } from 'vue'
import Bouquet from '~icons/fluent-emoji-flat/bouquet'
import ClappingHands from '~icons/fluent-emoji-flat/clapping-hands'
import FaceSavoringFood from '~icons/fluent-emoji-flat/face-savoring-food'
import FaceWithTearsOfJoy from '~icons/fluent-emoji-flat/face-with-tears-of-joy'
import FlexedBiceps from '~icons/fluent-emoji-flat/flexed-biceps'
import FoldedHands from '~icons/fluent-emoji-flat/folded-hands'
import GrinningFaceWithSweat from '~icons/fluent-emoji-flat/grinning-face-with-sweat'
import Handshake from '~icons/fluent-emoji-flat/handshake'
import HotBeverage from '~icons/fluent-emoji-flat/hot-beverage'
import HuggingFace from '~icons/fluent-emoji-flat/hugging-face'
import LoudlyCryingFace from '~icons/fluent-emoji-flat/loudly-crying-face'
import OkHand from '~icons/fluent-emoji-flat/ok-hand'
import PartyingFace from '~icons/fluent-emoji-flat/partying-face'
import PleadingFace from '~icons/fluent-emoji-flat/pleading-face'
import RedHeart from '~icons/fluent-emoji-flat/red-heart'
import SleepingFace from '~icons/fluent-emoji-flat/sleeping-face'
import SmilingFaceWithHeartEyes from '~icons/fluent-emoji-flat/smiling-face-with-heart-eyes'
import SmilingFaceWithSmilingEyes from '~icons/fluent-emoji-flat/smiling-face-with-smiling-eyes'
import SteamingBowl from '~icons/fluent-emoji-flat/steaming-bowl'
import SunWithFace from '~icons/fluent-emoji-flat/sun-with-face'
import ThinkingFace from '~icons/fluent-emoji-flat/thinking-face'
import ThumbsUp from '~icons/fluent-emoji-flat/thumbs-up'
import WavingHand from '~icons/fluent-emoji-flat/waving-hand'
import WinkingFace from '~icons/fluent-emoji-flat/winking-face'

/** Messages identify a sticker by the number of its set and its name. */
export const stickerSet = 1

/**
 * `name` is the identity that messages refer to, while `label` and `picture` matter only for
 * display. Those two can change without affecting messages already sent.
 */
export interface Sticker {
  name: string
  label: string
  picture: Component
}

/**
 * Names have to be unique, because the lookup returns the first match, and they have to stay the
 * same, because messages with an old name would no longer find their sticker. The order is free as
 * far as the lookup goes, which never uses positions. Each name here equals that of its icon,
 * which makes a wrong pairing easy to spot.
 */
export const stickers: Sticker[] = [
  { name: 'thumbs-up', label: '赞', picture: ThumbsUp },
  { name: 'clapping-hands', label: '鼓掌', picture: ClappingHands },
  { name: 'red-heart', label: '爱心', picture: RedHeart },
  { name: 'folded-hands', label: '拜托', picture: FoldedHands },
  { name: 'ok-hand', label: '好的', picture: OkHand },
  { name: 'flexed-biceps', label: '加油', picture: FlexedBiceps },
  { name: 'waving-hand', label: '你好', picture: WavingHand },
  { name: 'handshake', label: '合作', picture: Handshake },
  { name: 'hugging-face', label: '抱抱', picture: HuggingFace },
  { name: 'smiling-face-with-smiling-eyes', label: '微笑', picture: SmilingFaceWithSmilingEyes },
  { name: 'smiling-face-with-heart-eyes', label: '喜欢', picture: SmilingFaceWithHeartEyes },
  { name: 'face-with-tears-of-joy', label: '笑哭', picture: FaceWithTearsOfJoy },
  { name: 'grinning-face-with-sweat', label: '尴尬', picture: GrinningFaceWithSweat },
  { name: 'winking-face', label: '眨眼', picture: WinkingFace },
  { name: 'thinking-face', label: '思考', picture: ThinkingFace },
  { name: 'pleading-face', label: '可怜', picture: PleadingFace },
  { name: 'loudly-crying-face', label: '大哭', picture: LoudlyCryingFace },
  { name: 'sleeping-face', label: '晚安', picture: SleepingFace },
  { name: 'face-savoring-food', label: '好吃', picture: FaceSavoringFood },
  { name: 'partying-face', label: '庆祝', picture: PartyingFace },
  { name: 'sun-with-face', label: '早安', picture: SunWithFace },
  { name: 'hot-beverage', label: '喝茶', picture: HotBeverage },
  { name: 'steaming-bowl', label: '吃饭', picture: SteamingBowl },
  { name: 'bouquet', label: '鲜花', picture: Bouquet },
]

/**
 * Checks the set first, so that an equal name in another set isn't mistaken for one of these. Set
 * 1 with 'handshake' finds the entry labelled 合作, while set 2 with the same name gives undefined.
 * An unknown name gives undefined too, so callers need a fallback. The comparison is exact,
 * including upper and lower case.
 */
export const findSticker = (set: number, name: string) =>
  set === stickerSet ? stickers.find((sticker) => sticker.name === name) : undefined
