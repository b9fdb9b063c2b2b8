import type { DesktopBridge } from '#contract/bridge.ts';
import { quickLock } from '#shell/gates/quickLock.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { shortcutService } from '#shell/keyboard/shortcutService.ts';
import { voiceKeys } from '#shell/keyboard/windowKeys.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';

/** In milliseconds: one press that arrives on two ways. */
const samePress = 200;

/**
 * Tells the host how the person takes part in their room, and does what its keys say: while small windows are open, these
 * no longer reach the page. Answers the function that ends it.
 */
export function ownVoice(
  { use }: Shell,
  companion: Pick<DesktopBridge['companion'], 'publishGamingVoice' | 'onGamingVoiceControl'>,
): () => void {
  const voice = use(voiceSession);
  const keys = use(voiceKeys);
  let told = 'null';
  let last = { from: '', at: -samePress };
  const lock = use(quickLock);
  /** The room in which the person was heard when the window was locked. Others may let them into another one meanwhile. */
  let heardIn = '';

  function publish(): void {
    const { status, muted, deafened, roomContext } = voice.getSnapshot();
    const room = roomContext && { ...roomContext, channelName: roomContext.channelName ?? '' };
    const isThere = status === 'connected' || status === 'reconnecting';
    const state = isThere ? { status, muted, deafened, roomContext: room } : null;
    // The session also changes whenever somebody speaks.
    const text = JSON.stringify(state);
    if (text === told) return;
    told = text;
    void companion.publishGamingVoice(state);
  }

  /** Some systems give the key to the page in front as well. */
  function isSecond(from: string): boolean {
    const before = last;
    last = { from, at: performance.now() };
    return before.from !== from && last.at - before.at < samePress;
  }
  function onKeyDown(event: KeyboardEvent): void {
    if (shortcutService.matchesEvent('voiceMute', event) && isSecond('page')) event.preventDefault();
  }

  publish();
  const stops = [
    voice.subscribe(publish),
    lock.subscribe(() => {
      const now = voice.getSnapshot();
      heardIn = (!now.muted && now.roomName) || '';
    }),
    companion.onGamingVoiceControl(action => {
      // Whoever presses a key beside a locked window may be somebody else, or plays: it locks itself meanwhile.
      const { muted, roomName } = voice.getSnapshot();
      const mayBeHeard = !lock.getSnapshot() || !muted || roomName === heardIn;
      if (action === 'deafen') keys.toggleDeafen();
      else if (!isSecond('host') && mayBeHeard) keys.toggleMute();
    }),
  ];
  window.addEventListener('keydown', onKeyDown, { capture: true });
  return () => {
    window.removeEventListener('keydown', onKeyDown, { capture: true });
    for (const stop of stops) stop();
    void companion.publishGamingVoice(null);
  };
}
