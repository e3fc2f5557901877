import { assetPicture } from '@/framework/pictures/assetPicture'

const side = 120

export async function shareThumbnail() {
  const picture = new Image()
  picture.src = assetPicture('default-avatar.svg')!
  await picture.decode()
  const canvas = Object.assign(document.createElement('canvas'), { width: side, height: side })
  const pen = canvas.getContext('2d')!
  pen.fillStyle = 'white'
  pen.fillRect(0, 0, side, side)
  pen.drawImage(picture, 0, 0, side, side)
  return canvas.toDataURL('image/jpeg').replace(/^.*,/, '')
}
