import type { CompanionEvent } from '../contract/exchanges/companionExchanges.ts';
import type { GamingVoiceControl } from '../contract/exchanges/gamingExchanges.ts';
import type { ShortcutName } from './companionPreferences.ts';

interface Needs {
  isGaming(): boolean;
  toggleMode(): void;
  /** False when no page holds the voice connection. */
  controlVoice(action: GamingVoiceControl): boolean;
  tellAll(topic: CompanionEvent['topic']): void;
  tellOverlay(topic: CompanionEvent['topic']): void;
}

/** What the three keys do, whichever program is in front. */
export const answerShortcut =
  ({ isGaming, toggleMode, controlVoice, tellAll, tellOverlay }: Needs) =>
  (name: ShortcutName): void => {
    if (name === 'toggleMode') toggleMode();
    else if (name === 'muteToggle') {
      // The system keeps the key from the window in front, also from the main one: its person would stay audible.
      if (!controlVoice('mute')) tellAll('mute-toggle');
    } else if (isGaming()) tellOverlay('gaming-quick-reply');
    else tellAll('quick-reply');
  };
