import { useEffect } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { shortcutService } from '#shell/keyboard/shortcutService.ts';
import { isAnyLayerOpen } from '#ui/surroundings/layerStack.ts';
import { meetingScreen } from '../screen/meetingScreen.ts';
import { meetingActions } from './meetingActions.ts';

/** Single keys, as long as nobody writes and nothing lies above the meeting. */
export function useMeetingKeys(): void {
  const { use } = useShell();
  useEffect(() => {
    const actions = use(meetingActions);
    const screen = use(meetingScreen);
    const answers: Readonly<Record<string, () => void>> = {
      m: actions.toggleMicrophone,
      v: actions.toggleCamera,
      s: actions.toggleSharing,
      h: actions.toggleHand,
      l: actions.stepLayout,
      c: () => actions.togglePanel('chat'),
      p: () => actions.togglePanel('people'),
      escape: () => screen.setFocusMode(false),
    };
    function onKeyDown(event: KeyboardEvent) {
      const { key, target, repeat, isComposing, defaultPrevented, ctrlKey, metaKey, altKey } = event;
      const isOther = repeat || isComposing || defaultPrevented || ctrlKey || metaKey || altKey;
      if (isOther || isAnyLayerOpen() || shortcutService.isEditableTarget(target)) return;
      const answer = answers[key.toLowerCase()];
      if (!answer) return;
      event.preventDefault();
      answer();
    }
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, [use]);
}
