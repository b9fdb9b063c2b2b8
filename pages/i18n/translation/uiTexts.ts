import type { UiTexts } from '#ui/surroundings/uiSurroundings.ts';
import type { Translator } from '../locales/messages.ts';

/** The few words that widgets say by themselves. */
export const uiTexts = (t: Translator<'common'>): UiTexts => ({
  close: t('action.close'),
  clear: t('action.clear'),
  cancel: t('action.cancel'),
  remove: t('action.remove'),
  retry: t('action.tryAgain'),
  error: t('status.error'),
  offline: t('status.offlineNotice'),
  lightTheme: t('onboarding.theme.light'),
  darkTheme: t('onboarding.theme.dark'),
  useLightTheme: t('chrome.themeLight'),
  useDarkTheme: t('chrome.themeDark'),
});
