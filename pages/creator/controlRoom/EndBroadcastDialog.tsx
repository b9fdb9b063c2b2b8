import { useState } from 'react';
import { preparedBroadcast } from '#live/broadcast/preparedBroadcast.ts';
import { liveNowText } from '#live/texts/liveNowText.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { goLiveText } from '../goLive/goLiveText.ts';

/** Asks whoever is live whether that was all. */
export function EndBroadcastDialog({ liveSessionId, onClose }: DialogProps & { liveSessionId: string }) {
  const { t } = goLiveText.useTexts();
  const { t: tNow } = liveNowText.useTexts();
  const { use, navigation } = useShell();
  const [hasFailed, setFailed] = useState(false);

  async function end() {
    const answer = await use(preparedBroadcast).finish(liveSessionId);
    setFailed(!answer.ok);
    return answer;
  }
  return (
    <FormDialog
      role="alertdialog"
      size="s"
      title={t('end.title')}
      description={t('end.body')}
      verb={hasFailed ? tNow('error.retry') : t('end.verb')}
      cancelVerb={t('end.keep')}
      kind="danger"
      onSubmit={end}
      onDone={() => {
        onClose();
        void navigation.open({ view: 'live', studioSessionId: liveSessionId });
      }}
      onClose={onClose}
    />
  );
}
