import {
  BlobSource,
  Conversion,
  Input,
  MP4,
  Mp4OutputFormat,
  Output,
  QTFF,
  QUALITY_MEDIUM,
  StreamTarget,
  WEBM,
  type StreamTargetChunk,
} from 'mediabunny'

addEventListener('message', ({ data }: MessageEvent<Blob>) =>
  convert(data).then(
    (copy) => postMessage(copy),
    () => postMessage(null),
  ),
)

async function convert(video: Blob) {
  // On a phone, a large blob lies on the disk, unlike a buffer.
  let copy = new Blob()
  const write = ({ data, position }: StreamTargetChunk) => {
    copy = new Blob([copy.slice(0, position), data, copy.slice(position + data.length)], {
      type: 'video/mp4',
    })
  }
  const conversion = await Conversion.init({
    input: new Input({ formats: [MP4, QTFF, WEBM], source: new BlobSource(video) }),
    output: new Output({
      format: new Mp4OutputFormat({ fastStart: 'reserve' }),
      target: new StreamTarget(new WritableStream({ write }), { chunked: true }),
    }),
    video: { frameRate: 30, quality: QUALITY_MEDIUM },
    showWarnings: false,
  })
  // Otherwise, the copy would lack its sound or its picture.
  if (conversion.discardedTracks.length) return null
  conversion.onProgress = (fraction) => postMessage(fraction)
  await conversion.execute()
  // Fails if the disk had no room for the copy.
  await copy.slice(-1).arrayBuffer()
  return copy
}
