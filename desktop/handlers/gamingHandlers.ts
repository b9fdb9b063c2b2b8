import type { WebContents } from 'electron';
import { gamingBounds, placeWindow } from '../companion/companionPlaces.ts';
import type { CompanionWindowManager } from '../companion/companionWindowManager.ts';
import { type GamingRequests, isVoiceControl } from '../contract/exchanges/gamingExchanges.ts';
import { isOneOf } from '../contract/exchanges/reader.ts';
import type { Handlers } from '../exchanges/handlers.ts';

const mayHoldVoice = isOneOf('home', 'voice', 'video', 'community');

export function createGamingHandlers(companions: CompanionWindowManager): Handlers<keyof GamingRequests> {
  const { windows, gaming, voice } = companions;

  /** The overlay's window, when its own page asks. */
  function overlayOf(page: WebContents) {
    const companion = windows.ofPage(page);
    return companion?.context.type === 'gaming' ? companion.window : null;
  }

  return {
    companionEnterGamingMode: () => gaming.enter(),
    companionExitGamingMode({ contents }) {
      if (!windows.ofPage(contents)) return false;
      gaming.end();
      return true;
    },

    companionPublishGamingVoice({ contents }, value) {
      const type = windows.ofPage(contents)?.context.type;
      return (type === undefined || mayHoldVoice(type)) && voice.publish(contents, value);
    },
    companionGetGamingVoice: ({ contents }) => (overlayOf(contents) ? voice.current : null),
    companionControlGamingVoice: ({ contents }, action) =>
      overlayOf(contents) !== null && isVoiceControl(action) && voice.control(action),

    /** Where the person types, the overlay needs the keyboard. */
    companionFocusGamingReply({ contents }) {
      const overlay = overlayOf(contents);
      if (!gaming.isOn || !overlay) return false;
      if (!overlay.isVisible()) {
        placeWindow(overlay, gamingBounds());
        overlay.showInactive();
      }
      overlay.focus();
      return true;
    },
    companionRaiseGamingNotification({ contents }) {
      const overlay = overlayOf(contents);
      const { showNotifications, gamingNotificationPolicy } = companions.preferences;
      if (!gaming.isOn || !overlay?.isVisible() || !showNotifications || gamingNotificationPolicy === 'mute')
        return false;
      overlay.moveTop();
      return true;
    },

    companionPublishGamingRoomMessage: ({ contents }, message) => voice.showMessage(contents, message),
    companionSendGamingRoomReply: ({ contents }, text) => overlayOf(contents) !== null && voice.sendReply(text),
    companionCompleteGamingRoomReply: ({ contents }, result) => voice.completeReply(contents, result),
  };
}
