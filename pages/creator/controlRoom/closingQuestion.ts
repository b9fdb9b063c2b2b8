import { deriveStore } from '#core/state/deriveStore.ts';
import { followEach } from '#core/state/followEach.ts';
import { preparedBroadcast } from '#live/broadcast/preparedBroadcast.ts';
import { askBeforeClosing } from '#shell/entrance/askBeforeClosing.ts';
import { kept } from '#shell/kernel/kept.ts';
import { whenClosed } from '#shell/notices/whenClosed.ts';

const loadDialog = async () => (await import('./EndBroadcastDialog.tsx')).EndBroadcastDialog;

/** Once the window is in the tray, nothing says that a stream goes on. Whoever quits is asked about its room. */
export const closingQuestion = kept('broadcastClosingQuestion', shell => {
  const own = shell.use(preparedBroadcast);
  const running = deriveStore({ own }, ({ own }) => (own ? [own.id] : []));

  async function mayHide(liveSessionId: string): Promise<boolean> {
    shell.dialogs.open(loadDialog, { liveSessionId });
    await whenClosed(shell);
    return own.getSnapshot()?.id !== liveSessionId;
  }
  return {
    start: () => followEach(running, id => askBeforeClosing(async closing => closing === 'end' || mayHide(id))),
  };
});
