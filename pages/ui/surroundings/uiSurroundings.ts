import { createContext, useContext } from 'react';

/** The words that widgets say by themselves. */
export interface UiTexts {
  close: string;
  clear: string;
  cancel: string;
  remove: string;
  retry: string;
  error: string;
  offline: string;
  offlineHint: string;
  /** There is a network, but nobody answers. */
  unreachable: string;
  /** What a field says that somebody left empty, or filled in otherwise than it can be read. */
  fillIn: string;
  emailFault: string;
  formatFault: string;
  showPassword: string;
  hidePassword: string;
  noMatches: string;
  increase: string;
  decrease: string;
  time: string;
  chooseDate: string;
  /** The clock is put forward over it, or back, so that it comes twice. */
  timeSkipped: string;
  timeTwice: string;
  timeUnread: string;
  timeChoice: string;
  earlier: string;
  later: string;
  previousMonth: string;
  nextMonth: string;
  unread: string;
  /** What somebody looks for could be among what a view couldn't read. */
  partUnread: string;
  /** Stands for things that have no room: "3 more". */
  more: (count: number) => string;
  play: string;
  pause: string;
  /** Where a recording plays. */
  position: string;
  leaveUnsaved: string;
  leaveUnsavedHint: string;
  leaveSaving: string;
  leaveSavingHint: string;
  leave: string;
  stay: string;
  /** Names the place of the toasts. */
  toasts: string;
  lightTheme: string;
  darkTheme: string;
  useLightTheme: string;
  useDarkTheme: string;
}

/** What widgets need to know of the application around them. */
export interface UiSurroundings {
  texts: UiTexts;
  /** May carry the clock that the person prefers: `en-u-hc-h23`. */
  locale: string;
}

export const UiSurroundingsContext = createContext<UiSurroundings>({
  locale: 'en',
  texts: {
    close: 'Close',
    clear: 'Clear',
    cancel: 'Cancel',
    remove: 'Remove',
    retry: 'Try again',
    error: 'Something went wrong.',
    offline: 'You’re offline',
    offlineHint: 'This loads by itself as soon as you’re back.',
    unreachable: 'The service can’t be reached right now',
    fillIn: 'Please fill this in.',
    emailFault: 'This isn’t a complete email address.',
    formatFault: 'Something is missing here.',
    showPassword: 'Show password',
    hidePassword: 'Hide password',
    noMatches: 'Nothing matches.',
    increase: 'Increase',
    decrease: 'Decrease',
    time: 'Time',
    chooseDate: 'Choose a date',
    timeSkipped: 'Enter a valid date and time that exists in this time zone.',
    timeTwice: 'This time occurs twice. Choose the earlier or later occurrence.',
    timeUnread: 'Write the time like this: 18:30.',
    timeChoice: 'Choose which occurrence',
    earlier: 'Earlier',
    later: 'Later',
    previousMonth: 'Previous month',
    nextMonth: 'Next month',
    unread: 'Unread',
    partUnread: 'Part of this page couldn’t be loaded. What you don’t see may still be there.',
    more: count => `${count} more`,
    play: 'Play',
    pause: 'Pause',
    position: 'Position',
    leaveUnsaved: 'Leave without saving?',
    leaveUnsavedHint: 'What you changed here will be lost.',
    leaveSaving: 'Still saving',
    leaveSavingHint: 'You leave as soon as it is done.',
    leave: 'Leave',
    stay: 'Stay',
    toasts: 'Notifications',
    lightTheme: 'Light',
    darkTheme: 'Dark',
    useLightTheme: 'Use the light theme',
    useDarkTheme: 'Use the dark theme',
  },
});

export const useUiSurroundings = () => useContext(UiSurroundingsContext);
export const useUiTexts = () => useUiSurroundings().texts;
