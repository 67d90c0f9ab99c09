/** What the boot screen says while the native shell checks, loads and installs the client's newest bundle. */
import { currentLocale } from '@/app/messages/catalogue'
import { writeBootHint, writeBootScreen } from '@/app/start/boot-screen'
import { ANDROID_DOWNLOAD } from '@/app/start/site-and-support'
import { shellPlugin } from '@/app/waiting/shell-calls'
import { platformName } from './shell'

export interface BootProgress {
  stage: 'checking' | 'downloading' | 'installing'
  percent: number | null // null unless downloading
  slow: boolean // no progress for a while
}

export type BootFailure = 'unavailable' | 'download_failed' | 'install_failed' | 'native_too_old' | 'skipped_failed'

const bootScreenTexts = {
  zh: {
    title: '暂时无法进入',
    checking: '正在确认游戏版本',
    downloading: '正在下载游戏更新',
    installing: '正在准备进入',
    checking_hint: '确认完成后会自动进入。',
    downloading_hint: '已下载 {percent}%，完成后会自动进入。',
    installing_hint: '正在安装更新，请稍候。',
    slow: '更新还在进行，请继续等待。',
    slow_checking: '版本检查较慢，可以继续等待或重新加载。',
    download_failed: '游戏更新未能下载完成，请检查网络后重试。',
    install_failed: '游戏更新未能安装完成，请重试。',
    unavailable: '无法确认游戏版本，请检查网络后重试。',
    native_too_old: '请先在 App Store 更新Dalmora，再重新打开。',
    skipped_failed: '最新游戏版本未能正常启动，请稍后重试或在 App Store 更新。',
    android_too_old: '请从官网下载并安装新版，再打开Dalmora。',
    android_skipped_failed: '最新游戏版本未能正常启动，请稍后重试。',
    android_download_url: `请在浏览器中打开 ${ANDROID_DOWNLOAD} 下载新版。`,
    download_apk: '下载新版',
    retry: '重新加载',
  },
  en: {
    title: 'Unable to start',
    checking: 'Checking for updates',
    downloading: 'Downloading game update',
    installing: 'Getting ready',
    checking_hint: 'The game will open when the check is complete.',
    downloading_hint: '{percent}% downloaded. The game will open when ready.',
    installing_hint: 'Installing the update. Please wait.',
    slow: 'The update is taking longer than usual. Please wait.',
    slow_checking: 'The version check is taking a while. You can keep waiting or reload.',
    download_failed: 'The game update could not finish downloading. Check your connection and try again.',
    install_failed: 'The game update could not finish installing. Please try again.',
    unavailable: 'Could not check the game version. Check your connection and try again.',
    native_too_old: 'Update Dalmora in the App Store, then open it again.',
    skipped_failed: 'The latest game update could not start. Try again later or update Dalmora in the App Store.',
    android_too_old: 'Download and install the latest version from our website, then open Dalmora again.',
    android_skipped_failed: 'The latest game update could not start. Try again later.',
    android_download_url: `Open ${ANDROID_DOWNLOAD} in a browser to download the new version.`,
    download_apk: 'Download update',
    retry: 'Reload',
  },
}

const AndroidDownloadLink = shellPlugin<{ open(): Promise<void> }>('AndroidDownloadLink')

const reloadPage = () => location.reload()

export function showBootProgress({ stage, percent, slow }: BootProgress): void {
  const texts = bootScreenTexts[currentLocale()]
  const hint = texts[`${stage}_hint`].replace('{percent}', String(percent ?? 0))
  const slowHint = stage === 'checking' ? texts.slow_checking : texts.slow
  writeBootScreen({
    title: texts[stage],
    hint: slow ? `${hint} ${slowHint}` : hint,
    button: slow && stage === 'checking' ? { text: texts.retry, press: reloadPage } : undefined,
  })
}

export function showBootFailure(reason: BootFailure, retry: () => void = reloadPage): void {
  const texts = bootScreenTexts[currentLocale()]
  const android = platformName() === 'android'
  const hints = {
    ...texts,
    ...(android && { native_too_old: texts.android_too_old, skipped_failed: texts.android_skipped_failed }),
  }
  const download = {
    text: texts.download_apk,
    mayRepeat: true,
    press: () => void AndroidDownloadLink.open().catch(() => writeBootHint(texts.android_download_url)),
  }
  const reload = { text: texts.retry, press: retry }
  writeBootScreen({
    title: texts.title,
    hint: hints[reason],
    alert: true,
    button: android && reason === 'native_too_old' ? download : reload,
  })
}
