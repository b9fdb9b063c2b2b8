import { useLoaded } from '#core/loading/useLoaded.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { endedBroadcast } from '../broadcast/endedBroadcast.ts';
import { clipsService } from '../clips/clipsService.ts';
import { clipsText } from '../texts/clipsText.ts';

const loadDialog = async () => (await import('./ConnectedBroadcastEndedPanel.tsx')).ConnectedBroadcastEndedPanel;

/** After a stream of one's own that was recorded: the way to that. It waits, since people mostly go on talking. */
export function EndedBroadcastBanner() {
  const { t } = clipsText.useTexts();
  const { dialogs, use } = useShell();
  const ended = use(endedBroadcast);
  const liveId = useStoreValue(ended);
  const recording = useLoaded(liveId ?? undefined, signal => clipsService.recording(liveId!, signal));
  if (liveId === null || recording.state === 'waiting') return null;
  if (recording.state === 'there' && !recording.data) return null;
  const open = () => {
    ended.set(null);
    dialogs.open(loadDialog, {
      liveId,
    });
  };
  return (
    <Notice
      tone="accent"
      icon="video"
      action={{ label: t('ended.open'), onSelect: open }}
      onDismiss={() => ended.set(null)}
    >
      {t('ended.banner')}
    </Notice>
  );
}
