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

const extensions: Record<string, string> = { 'audio/mp4': 'm4a' }

export function asFile(taken: Blob, name: string) {
  const type = taken.type.replace(/;.*/, '')
  return new File([taken], `${name}.${extensions[type] ?? type.replace(/.*\//, '')}`, { type })
}
