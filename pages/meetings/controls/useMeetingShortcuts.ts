import { useEffect } from 'react';
import { isInTalk, isMidSentence } from '#chat/composer/useStrayKeys.ts';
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

/** Where the next message is written. An earlier one is changed above it. */
const findField = () => [...document.querySelectorAll<HTMLElement>('[data-talk] textarea:enabled')].at(-1);
/** On a slow line a chat takes a while. Where people only read, the keys are the meeting's again as soon as it is there. */
const isOnItsWay = () => document.querySelector('.meetings-side:empty, .meetings-side .ui-placeholder') !== null;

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
      screen.openPanel(panel);
      announce(t('keys.opened', { panel: t(`aside.${panel}`) }));
      if (panel === 'people') requestAnimationFrame(() => document.getElementById('meeting-side-panel')?.focus());
      else openChat();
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
    /** The last thing that somebody pressed or went to stands in the chat. */
    let isTalking = false;
    const notePlace = ({ target }: Event) => {
      isTalking = isInTalk(target);
    };
    /** A field that comes up takes the focus from nobody who has it by a key. */
    function openChat() {
      const field = findField();
      if (field) return field.focus();
      (document.activeElement as HTMLElement | null)?.blur();
      isTalking = true;
    }
    /**
     * A button may vanish as it is pressed, a field with its message, and another one needs a moment. What people write then
     * is for the chat, and doesn't let the others hear or see them.
     */
    function isForChat({ target, key }: KeyboardEvent): boolean {
      if (!isTalking || target !== document.body || key.length > 1) return false;
      const field = findField();
      if (!isMidSentence()) field?.focus();
      return field !== undefined || isOnItsWay();
    }
    function goToLeave() {
      findControl('leave')?.focus();
      announce(t('keys.leave'));
    }
    function onKeyDown(event: KeyboardEvent) {
      const { target, repeat, isComposing, defaultPrevented, ctrlKey, metaKey, altKey, shiftKey } = event;
      if (repeat || isComposing || defaultPrevented || isAnyLayerOpen()) return;
      const key = toLatin(event).toLowerCase();
      const hasModifier = ctrlKey || metaKey || altKey;
      // Whoever has just chosen there means the meeting again: the list leaves them their letters.
      const isChoosing = target instanceof Element && target.matches('[role="combobox"]:not([data-leaves-letters])');
      const isLeave = (ctrlKey || metaKey) && shiftKey && !altKey && key === 'l';
      if (!isLeave && (hasModifier || isChoosing || shortcutService.isEditableTarget(target) || isInTalk(target)))
        return;
      if (!isLeave && isForChat(event)) return;
      const answer = isLeave ? goToLeave : answers[key];
      if (!answer) return;
      event.preventDefault();
      answer();
    }
    // Before the window's own keys, of which the one that locks the application is the one that leads to "Leave" here.
    document.addEventListener('keydown', onKeyDown);
    document.addEventListener('focusin', notePlace);
    document.addEventListener('pointerdown', notePlace, true);
    return () => {
      document.removeEventListener('keydown', onKeyDown);
      document.removeEventListener('focusin', notePlace);
      document.removeEventListener('pointerdown', notePlace, true);
    };
  }, [use, t, announce]);
  return announcement;
}
