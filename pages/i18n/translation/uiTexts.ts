/*
 * Gathers the words of the shared widgets into one object, out of the messages that `t` looks up.
 * All but `digit` are looked up at once, so the object holds finished strings of one language and
 * has to be built anew from a new `t` when the language changes.
 */
import type { UiTexts } from '#ui/surroundings/uiSurroundings.ts';
import type { Translator } from '../locales/messages.ts';

/** The few words that widgets say by themselves. */
export const uiTexts = (t: Translator<'common'>): UiTexts => ({
  close: t('action.close'),
  clear: t('widget.clear'),
  cancel: t('action.cancel'),
  remove: t('action.remove'),
  retry: t('action.retry'),
  error: t('status.error'),
  offline: t('status.offline'),
  showPassword: t('widget.showPassword'),
  hidePassword: t('widget.hidePassword'),
  noMatches: t('widget.noMatches'),
  increase: t('widget.increase'),
  decrease: t('widget.decrease'),
  time: t('widget.time'),
  chooseDate: t('widget.chooseDate'),
  previousMonth: t('widget.previousMonth'),
  nextMonth: t('widget.nextMonth'),
  // Stays a function, since only the widget that asks knows place and length.
  digit: (place, length) => t('widget.digit', { place, length }),
  leaveUnsaved: t('widget.leaveUnsaved'),
  leaveUnsavedHint: t('widget.leaveUnsavedHint'),
  leaveSaving: t('widget.leaveSaving'),
  leaveSavingHint: t('widget.leaveSavingHint'),
  leave: t('widget.leave'),
  stay: t('widget.stay'),
  toasts: t('widget.toasts'),
  lightTheme: t('onboarding.theme.light'),
  darkTheme: t('onboarding.theme.dark'),
  useLightTheme: t('chrome.themeLight'),
  useDarkTheme: t('chrome.themeDark'),
});
