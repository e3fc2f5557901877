import { runnerImport } from 'vite'

const runs = 50

/** Time of `decodeJson` compared with `JSON.parse`. */
export async function measureDecoding() {
  const { decodeJson } = (await runnerImport('./src/data/decodeJson.ts')).module
  const answer = JSON.stringify({ code: 200, data: { list: Array.from({ length: 1000 }, coupon) } })
  // Takes the fastest run, because other processes slow some down.
  const times = { own: Infinity, least: Infinity }
  for (let run = 0; run < runs; run++) {
    times.least = Math.min(
      times.least,
      time(() => JSON.parse(answer)),
    )
    times.own = Math.min(
      times.own,
      time(() => decodeJson(answer)),
    )
  }
  const ratio = times.own / times.least
  return [
    [`decoding ${(answer.length / 1000).toFixed(0)} kB, beside JSON.parse`, ratio.toFixed(2), ratio <= 2],
  ]
}

function time(work) {
  const start = performance.now()
  work()
  return performance.now() - start
}

const coupon = (_, index) => ({
  id: index,
  orderNo: `2026${String(index).padStart(15, '0')}`,
  couponTitle: `第 ${index} 张优惠券`,
  merchantName: '老街面馆（澄川里店）',
  address: '澄川路 12 号，近 "中心广场"',
  cover: `https://files.example.com/pictures/640x480-${index}.jpg?w=640&h=480`,
  startAndEnd: '2026-12-01 至 2027-12-31',
  createTime: '2026-11-30 10:00:00',
  orderStatus: 2,
  count: 1,
  createUserId: null,
  updateTime: null,
  updateUserId: null,
})
