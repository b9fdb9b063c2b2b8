import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { endedBroadcast } from '../broadcast/endedBroadcast.ts';
import { clipsText } from '../texts/clipsText.ts';

/** After a stream of one's own: the way to its recording. It waits, since people mostly go on talking. */
export function EndedBroadcastBanner() {
  const { t } = clipsText.useTexts();
  const { dialogs, use } = useShell();
  const ended = use(endedBroadcast);
  const liveId = useStoreValue(ended);
  if (liveId === null) return null;
  const open = () => {
    ended.set(null);
    dialogs.open(async () => (await import('./ConnectedBroadcastEndedPanel.tsx')).ConnectedBroadcastEndedPanel, {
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
