import type { FirstLaunchStepId } from '#core/settings/firstLaunchPlan.ts';
import type { SettingsDocument } from '#core/settings/settingsDocument.ts';
import { getUiLanguage } from '#i18n/languages/uiLanguages.ts';
import { writePercent } from '#i18n/languages/writePercent.ts';
import type { Translator } from '#i18n/locales/messages.ts';
import type { NativeNotificationStatus } from '#notifications/toasts/nativeNotificationService.ts';
import type { DesktopBehaviorState } from '#shell/device/desktopBehaviorService.ts';
import type { CameraState } from '#voice/devices/cameraState.ts';
import { isMicrophoneUnusable, type VoiceDeviceState } from '#voice/devices/voiceDeviceState.ts';
import type { CameraCheckSummary } from '../media/cameraSummary.ts';
import type { ScreenCheckState } from '../media/screenCheck.ts';
import { deliveryTexts } from '../notifications/deliveryTexts.ts';
import { findPreset } from '../notifications/presets.ts';

type T = Translator<'firstLaunch'>;

/** One thing that is said of a part of the setup. Something that is broken calls for a step back. */
export interface Fact {
  readonly text: string;
  readonly tone?: 'good' | 'broken' | undefined;
}

/** What the account says, not this computer, has a row of its own. */
export type SummarizedStep = Exclude<FirstLaunchStepId, 'welcome' | 'personalize' | 'privacy' | 'ready'>;

export function describeLook({ appearanceSettings, accessibilitySettings }: SettingsDocument, t: T): readonly Fact[] {
  const { language, themeMode, density } = appearanceSettings;
  const { textSize, interfaceScale } = accessibilitySettings;
  return [
    { text: getUiLanguage(language).nativeLabel },
    { text: t(`theme.${themeMode}`) },
    { text: t(`appearance.${density}`) },
    ...(textSize === 'default' ? [] : [{ text: t(`appearance.textSize.${textSize}`) }]),
    { text: writePercent(interfaceScale, language) },
  ];
}

interface Media {
  sound: Pick<
    VoiceDeviceState,
    'permission' | 'setupStatus' | 'microphoneTestPassed' | 'outputDevices' | 'selectedOutputId'
  >;
  camera: Pick<CameraState, 'cameraPermission' | 'error'> & CameraCheckSummary;
  screen: ScreenCheckState['result'];
}

type Word = 'tested' | 'configured' | 'not-tested' | 'skipped' | 'blocked' | 'unavailable';

const tones: Partial<Record<Word, Fact['tone']>> = { tested: 'good', blocked: 'broken', unavailable: 'broken' };

const screenWords = {
  none: 'not-tested',
  passed: 'tested',
  skipped: 'skipped',
  blocked: 'blocked',
  unavailable: 'unavailable',
} as const;

export function describeMedia({ sound, camera, screen }: Media, t: T): readonly Fact[] {
  const unlessGranted = (permission: string) => (permission === 'granted' ? 'configured' : 'not-tested');

  function judgeMicrophone(): Word {
    if (sound.permission === 'denied') return 'blocked';
    if (isMicrophoneUnusable(sound)) return 'unavailable';
    return sound.microphoneTestPassed ? 'tested' : unlessGranted(sound.permission);
  }
  function judgeCamera(): Word {
    if (camera.skipped) return 'skipped';
    if (camera.cameraPermission === 'denied' || camera.error?.code === 'CAMERA_DENIED') return 'blocked';
    // Many computers have none, and who hasn't tried one doesn't miss it.
    if (camera.error?.code === 'CAMERA_MISSING' && camera.attempted) return 'unavailable';
    return camera.passed ? 'tested' : unlessGranted(camera.cameraPermission);
  }
  /** The system always has some loudspeaker of its own. */
  const isSpeakerMissing =
    !['', 'default'].includes(sound.selectedOutputId) &&
    !sound.outputDevices.some(({ deviceId }) => deviceId === sound.selectedOutputId);
  const found = Object.entries(
    Object.groupBy(
      [
        { name: t('ready.microphone'), word: judgeMicrophone() },
        ...(isSpeakerMissing ? [{ name: t('ready.speaker'), word: 'unavailable' as const }] : []),
        { name: t('ready.camera'), word: judgeCamera() },
        { name: t('ready.screenSharing'), word: screenWords[screen] },
      ],
      ({ word }) => word,
    ),
  );
  return found.map(([word, devices]) => {
    const status = t(`ready.status.${word as Word}`);
    const names = devices.map(({ name }) => name).join(', ');
    const text = found.length === 1 ? status : t('ready.deviceStatus', { devices: names, status });
    return { text, tone: tones[word as Word] };
  });
}

const destinations = {
  last: 'desktop.destinationLast',
  feed: 'desktop.destinationFeed',
  messages: 'desktop.destinationMessages',
  communities: 'desktop.destinationCommunities',
} as const;

export function describeDesktop(behavior: DesktopBehaviorState, t: T): readonly Fact[] {
  const { launchAtStartup, startupCapability, startupVisibility, closeBehavior, startupDestination } = behavior;
  return [
    {
      text: t(launchAtStartup ? 'desktop.summaryOn' : 'desktop.summaryOff'),
      tone: startupCapability === 'unavailable' ? 'broken' : undefined,
    },
    ...(launchAtStartup
      ? [{ text: t(startupVisibility === 'tray' ? 'desktop.startupTray' : 'desktop.startupNormal') }]
      : []),
    { text: t(closeBehavior === 'tray' ? 'desktop.closeTray' : 'desktop.closeQuit') },
    { text: t(destinations[startupDestination]) },
  ];
}

export function describeNotifications(
  { notificationSettings: settings }: SettingsDocument,
  { capability, supported }: Pick<NativeNotificationStatus, 'capability' | 'supported'>,
  t: T,
): readonly Fact[] {
  const { enabled, startTime, endTime } = settings.quietHours;
  return [
    { text: t(deliveryTexts[capability]), tone: supported ? undefined : 'broken' },
    { text: t(`notifications.preset.${findPreset(settings) ?? 'custom'}`) },
    ...(enabled ? [{ text: `${t('ready.quietHours')} ${startTime}–${endTime}` }] : []),
    ...(settings.muted ? [{ text: t('ready.doNotDisturb') }] : []),
  ];
}
