import { markRaw } from 'vue'
import { globalSettings } from '@/data/globalSettings'
import type { JsonMap } from '@/data/json'
import { debugPrint } from '@/data/log'
import { asT } from '@/data/records'
import { BaseController, type Ask } from '@/framework/controllers/BaseController'
import { markUserInfoChanged, now } from '@/framework/controllers/dataChanged'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { reportError } from '@/framework/reportError'
import { wait } from '@/framework/timing/wait'
import { RangeCheck } from '@/media/location/RangeCheck'
import { SocketClient } from '@/net/socketClient'
import { device } from '@/platform/device'
import { hoursOf, isOpenToJoin, missingLearners, phaseOf } from './lessonPhase'
import {
  fetchCoursePoint,
  fetchLessonSignLists,
  fetchQuickLesson,
  LessonSignLists,
  postLessonSign,
  type QuickLesson,
} from './lessonRecords'

export type SlideState = 'standard' | 'loading' | 'success' | 'failure'

/** In ms, for the time bar at the end of the lesson. */
export const fillingTime = 500

export class QuickAttendClassController extends BaseController {
  isLearner = true
  lesson: QuickLesson | null = null
  signLists: LessonSignLists | null = null
  readonly range = new RangeCheck()
  slide: SlideState = 'standard'
  /** Fills the time bar before it disappears. */
  isEnding = false
  successCount = 0
  /** Set until the page has shown it. */
  reward: { points: number } | null = null
  private connection: ReturnType<SocketClient['connectWith']> | null = null
  private isOutdated = false
  private signedAt = 0
  private refreshing: Promise<void> | null = null

  override onInit() {
    this.isLearner = this.page.text('identity') !== '1'
  }

  get phase() {
    return this.lesson && phaseOf(this.lesson, this.isLearner)
  }

  get hours() {
    return this.lesson && hoursOf(this.lesson, this.isLearner)
  }

  /** Null while the position is unknown. */
  get isInRange() {
    return this.range.isWithin(this.lesson?.radius ?? null)
  }

  protected override async load(ask: Ask) {
    const { isLearner, page } = this
    const courseId = page.input.courseId === undefined ? null : page.text('courseId')
    const lesson = await fetchQuickLesson(this.lesson, { courseId, isLearner })
    globalSettings.linkSecretKey = lesson.secretKey
    if (isLearner && phaseOf(lesson, isLearner) === 'finished') await this.reachEnd(lesson, ask)
    Object.assign(this, { lesson, isEnding: false })
    if (this.connection) return
    this.connect(lesson)
    this.range.start(lesson).catch(reportError)
    void this.readSignLists()
  }

  /** Calls during a reload don't abort it, but cause another one afterwards. */
  private refresh() {
    this.isOutdated = true
    return (this.refreshing ??= this.loadUntilCurrent().finally(() => (this.refreshing = null)))
  }

  private async loadUntilCurrent() {
    while (this.isOutdated && this.connection) {
      this.isOutdated = false
      await this.loadAndMarkCompleted()
    }
  }

  private async reachEnd(lesson: QuickLesson, ask: Ask) {
    const points = await ask(() => fetchCoursePoint(lesson).catch(() => 0))
    if (points) markUserInfoChanged()
    if (this.hours) {
      this.isEnding = true
      await ask(() => wait(fillingTime))
    }
    this.reward = { points }
  }

  private async readSignLists() {
    try {
      this.signLists = await this.askNewest('signLists', () => fetchLessonSignLists(this.lesson!))
    } catch (error) {
      reportError(error)
    }
  }

  private connect({ secretKey }: QuickLesson) {
    let isBack = false
    const connection = SocketClient.instance.connectWith({
      secretKey,
      onOpen: () => {
        void this.readSignLists()
        if (isBack) void this.refresh()
        isBack = true
      },
      onMessage: (message) => this.onMessage(message),
      onError: debugPrint,
    })
    this.connection = markRaw(connection)
  }

  private onMessage({ module, target, data }: JsonMap) {
    debugPrint(`收到消息 - ${module} ${target}`)
    if (module !== 'COURSE' || target !== 'courseLessonSing') return
    if (!this.isLearner) void device.vibrate(500)
    const signLists = asT(LessonSignLists, data)
    if (signLists) {
      // Aborts a running request, whose response would be older than this list.
      this.begin('signLists')
      this.signLists = signLists
    }
    void this.refresh()
  }

  /** Signs a learner in. For a teacher, starts or ends the lesson. */
  async signIn() {
    if (!this.lesson || this.slide !== 'standard') return
    this.slide = 'loading'
    try {
      // If the last result is still unknown, another sign-in could start or end the lesson by mistake.
      if (this.loadedAt < this.signedAt) return await this.refresh()
      if (!(await this.isReadyToBegin())) return
      this.slide = (await this.sign(this.lesson)) ? 'success' : 'failure'
      this.signedAt = now()
      if (this.slide === 'success') this.successCount++
      await wait(500)
      if (!this.connection) return
      void this.readSignLists()
      await this.refresh()
    } finally {
      this.slide = 'standard'
    }
  }

  private async isReadyToBegin() {
    const begins = !this.isLearner && this.phase === 'waiting' && !isOpenToJoin(this.lesson!)
    const missing = begins ? missingLearners(this.signLists ?? LessonSignLists.make()) : null
    if (missing === null) return true
    return showConfirmDialog(`还有${missing}位同学没有准备好`, {
      cancelText: '等待学生就位',
      confirmText: '开始授课',
      barrierDismissible: false,
    })
  }

  private async sign(lesson: QuickLesson) {
    try {
      await postLessonSign(lesson, this.range.position)
      return true
    } catch (error) {
      reportError(error)
      return false
    }
  }

  override onPageVisibleAgain() {
    this.connection?.comeBack()
  }

  override onUserLogout() {
    this.disconnect()
    Object.assign(this, { lesson: null, signLists: null, loadingStatus: QVLoadingStatus.loading })
  }

  override onClose() {
    this.disconnect()
    this.range.stop()
  }

  private disconnect() {
    this.connection?.close()
    this.connection = null
  }
}
