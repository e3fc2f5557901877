import PhotoSwipe from 'photoswipe'
import { smallOf } from '@/framework/pictures/smallPictures'
import { files } from '@/platform/files'
import { proportionsOf } from '@/platform/pictureStorage'

export type Gallery = PhotoSwipe

const addressOf = (picture: string) =>
  picture.startsWith('http') ? picture : (files.addressOf(picture) ?? '')

/** The gallery fills `stage`, which is narrower than the window in a desktop browser. */
export function makeGallery(stage: HTMLElement, pictures: string[], index: number): Gallery {
  const gallery = new PhotoSwipe({
    dataSource: pictures.map((picture) => {
      const shape = proportionsOf(picture)
      // With a known size, the small version that the user has tapped appears at once.
      return {
        type: 'image',
        src: addressOf(picture),
        msrc: smallOf(picture),
        ...(shape && sizeFor(stage, 1, shape)),
      }
    }),
    index,
    appendToEl: stage,
    getViewportSizeFn: () => ({ x: stage.clientWidth, y: stage.clientHeight }),
    loop: false,
    bgOpacity: 1,
    maxZoomLevel: ({ fill }) => 2 * fill,
    secondaryZoomLevel: ({ fit, fill }) => Math.max(fill, 2 * fit),
    tapAction: 'close',
    imageClickAction: 'close',
    bgClickAction: 'close',
    pinchToClose: false,
    wheelToZoom: true,
    // The page stack does the opening animation and handles the back key.
    showHideAnimationType: 'none',
    hideAnimationDuration: 250,
    maxWidthToAnimate: Infinity,
    escKey: false,
    trapFocus: false,
    returnFocus: false,
  })

  gallery.on('loadComplete', ({ slide, content, isError }) => {
    if (isError || slide.width) return
    const { naturalWidth, naturalHeight } = content.element as HTMLImageElement
    Object.assign(slide, sizeFor(stage, naturalWidth, naturalHeight))
    slide.resize()
  })
  // Ignores upward drags.
  gallery.on('verticalDrag', (event) => {
    if (event.panY < gallery.currSlide!.bounds.center.y) event.preventDefault()
  })
  gallery.on('afterInit', () => {
    gallery.options.showHideAnimationType = 'fade'
    placeStage()
  })
  const placeStage = () => gallery.setScrollOffset(stage.getBoundingClientRect().left, 0)
  gallery.on('resize', placeStage)
  return gallery
}

/** PhotoSwipe doesn't enlarge small pictures, so this returns a size that exceeds the stage. */
function sizeFor({ clientWidth, clientHeight }: HTMLElement, width: number, height: number) {
  const enlarged = 2 * Math.max(clientWidth / width, clientHeight / height, 1)
  return { width: width * enlarged, height: height * enlarged }
}
