/** Records a stream, in the first of the types that the web view can write, until it is stopped or the stream ends. */
export function record(media: MediaStream, types: string[]) {
  const mimeType = types.find((type) => MediaRecorder.isTypeSupported(type))
  const recorder = new MediaRecorder(media, { mimeType })
  const recorded = new Promise<Blob>((resolve) =>
    recorder.addEventListener('dataavailable', ({ data }) => resolve(data)),
  )
  recorder.start()
  return {
    stop() {
      if (recorder.state !== 'inactive') recorder.stop()
      return recorded
    },
  }
}

const endings: Record<string, string> = { 'audio/mp4': 'm4a' }

/** Its name ends as its type does. */
export function asFile(taken: Blob, name: string) {
  const type = taken.type.replace(/;.*/, '')
  return new File([taken], `${name}.${endings[type] ?? type.replace(/.*\//, '')}`, { type })
}
