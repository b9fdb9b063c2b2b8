import { useEffect } from 'react';
import { isInTalk } from '#chat/composer/useStrayKeys.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { toLatin } from '#shell/keyboard/keyCombination.ts';
import { shortcutService } from '#shell/keyboard/shortcutService.ts';
import { isAnyLayerOpen } from '#ui/surroundings/layerStack.ts';
import { meetingScreen } from '../screen/meetingScreen.ts';
import { meetingControlService } from './meetingControlService.ts';
import { useAnnouncement } from './useAnnouncement.ts';

const findControl = (action: string) =>
  document.querySelector<HTMLButtonElement>(`[data-meeting-shortcut-action="${action}"]`);

/** Single keys, as long as nobody is in the chat and nothing lies above the meeting. Answers what to say of the last one. */
export function useMeetingShortcuts(): string {
  const { use } = useShell();
  const { t } = useTranslation('meetings');
  const [announcement, announce] = useAnnouncement();
  useEffect(() => {
    const actions = use(meetingControlService);
    const screen = use(meetingScreen);
    /** The button says what was done, and whether it can be. */
    const press = (action: string) => () => {
      const control = findControl(action);
      const isThere = control !== null && !control.disabled && control.ariaDisabled !== 'true';
      const done = () => t('keys.done', { control: control?.ariaLabel ?? '' });
      announce(isThere ? done() : (control?.ariaDescription ?? t('keys.unavailable')));
      if (isThere) control.click();
    };
    const open = (panel: 'chat' | 'people') => () => {
      const wasOpen = screen.getSnapshot().panel === panel;
      screen.openPanel(panel);
      announce(t('keys.opened', { panel: t(`aside.${panel}`) }));
      // In a chat that opens, the field for the next message takes it.
      if (panel === 'people' || wasOpen)
        requestAnimationFrame(() => document.getElementById('meeting-side-panel')?.focus());
    };
    const answers: Readonly<Record<string, () => void>> = {
      m: press('microphone'),
      v: press('camera'),
      s: press('screen-share'),
      h: press('hand'),
      l() {
        actions.stepLayout();
        announce(t('keys.layout'));
      },
      c: open('chat'),
      p: open('people'),
      '?': () => announce(t('keys.help')),
      escape: () => screen.setFocusMode(false),
    };
    function goToLeave() {
      findControl('leave')?.focus();
      announce(t('keys.leave'));
    }
    function onKeyDown(event: KeyboardEvent) {
      const { target, repeat, isComposing, defaultPrevented, ctrlKey, metaKey, altKey, shiftKey } = event;
      if (repeat || isComposing || defaultPrevented || isAnyLayerOpen()) return;
      const key = toLatin(event).toLowerCase();
      const hasModifier = ctrlKey || metaKey || altKey;
      const isLeave = (ctrlKey || metaKey) && shiftKey && !altKey && key === 'l';
      if (!isLeave && (hasModifier || shortcutService.isEditableTarget(target) || isInTalk(target))) return;
      const answer = isLeave ? goToLeave : answers[key];
      if (!answer) return;
      event.preventDefault();
      answer();
    }
    // Before the window's own keys, of which the one that locks the application is the one that leads to "Leave" here.
    document.addEventListener('keydown', onKeyDown);
    return () => document.removeEventListener('keydown', onKeyDown);
  }, [use, t, announce]);
  return announcement;
}
