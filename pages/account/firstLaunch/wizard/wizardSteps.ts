import type { FirstLaunchStepId } from '#core/settings/firstLaunchPlan.ts';
import type { Load } from '#shell/kernel/feature.ts';
import { ready } from '#shell/kernel/Lazy.tsx';
import type { FirstAction } from '#shell/navigation/navigationServices.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import type { LakeProps } from '../../setup/Lake.tsx';
import { FirstLaunchProductPreview } from '../welcome/FirstLaunchProductPreview.tsx';
import { WelcomePage } from '../welcome/WelcomePage.tsx';

interface WizardStep extends Pick<LakeProps, 'sun' | 'boat'> {
  readonly icon: IconName;
  /** With what its texts begin. */
  readonly texts: Exclude<FirstLaunchStepId, 'audio-video'> | 'audioVideo';
  readonly page: Load;
  /** Lies on the lake and shows what the choices do. */
  readonly view: Load<{ onFinish(action: FirstAction): void }>;
}

const beyondTheEdge = [-140, 700, 0.7] as const;

/** The sun moves on with each of them. Only the first is there from the start; the others follow while people read it. */
export const wizardSteps: Readonly<Record<FirstLaunchStepId, WizardStep>> = {
  welcome: {
    icon: 'sparkle',
    texts: 'welcome',
    sun: [118, 300],
    boat: [430, 706, 0.8],
    page: ready(WelcomePage),
    view: ready(FirstLaunchProductPreview),
  },
  personalize: {
    icon: 'userCircle',
    texts: 'personalize',
    sun: [170, 210],
    boat: beyondTheEdge,
    page: async () => (await import('../purposes/FirstLaunchPersonalize.tsx')).FirstLaunchPersonalize,
    view: async () => (await import('../purposes/Trail.tsx')).Trail,
  },
  appearance: {
    icon: 'palette',
    texts: 'appearance',
    sun: [270, 130],
    boat: [430, 706, 0.8],
    page: async () => (await import('../look/FirstLaunchAppearanceStudio.tsx')).FirstLaunchAppearanceStudio,
    view: async () => (await import('../look/LookView.tsx')).LookView,
  },
  'audio-video': {
    icon: 'microphone',
    texts: 'audioVideo',
    sun: [360, 100],
    boat: [430, 706, 0.8],
    page: async () => (await import('../media/MediaPage.tsx')).MediaPage,
    view: async () => (await import('../media/MediaView.tsx')).MediaView,
  },
  desktop: {
    icon: 'desktop',
    texts: 'desktop',
    sun: [440, 110],
    boat: [470, 690, 0.7],
    page: async () => (await import('../desktop/FirstLaunchDesktopStudio.tsx')).FirstLaunchDesktopStudio,
    view: async () => (await import('../desktop/DesktopView.tsx')).DesktopView,
  },
  notifications: {
    icon: 'chatCircleDots',
    texts: 'notifications',
    sun: [500, 190],
    boat: [120, 700, 0.7],
    page: async () =>
      (await import('../notifications/FirstLaunchNotificationsStudio.tsx')).FirstLaunchNotificationsStudio,
    view: async () => (await import('../notifications/NotificationsView.tsx')).NotificationsView,
  },
  privacy: {
    icon: 'shieldCheck',
    texts: 'privacy',
    sun: [530, 330],
    boat: beyondTheEdge,
    page: async () => (await import('../privacy/FirstLaunchPrivacySetup.tsx')).FirstLaunchPrivacySetup,
    view: async () => (await import('../privacy/PrivacyView.tsx')).PrivacyView,
  },
  ready: {
    icon: 'rocketLaunch',
    texts: 'ready',
    sun: [278, 452],
    boat: [300, 700, 0.6],
    page: async () => (await import('../ready/ReadyStep.tsx')).ReadyStep,
    view: async () => (await import('../ready/ReadyView.tsx')).ReadyView,
  },
};
