import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { preparedBroadcast } from '#live/broadcast/preparedBroadcast.ts';
import { isEndedLiveStatus } from '#live/shares/liveScreenShareLiveness.ts';
import { liveScreenShareService } from '#live/shares/liveScreenShareService.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { goLiveText } from '../goLive/goLiveText.ts';

/** Asks whoever is live whether that was all. They stay live until the backend has ended it. */
export function EndBroadcastDialog({ liveSessionId, onClose }: DialogProps & { liveSessionId: string }) {
  const { t } = goLiveText.useTexts();
  const { use, navigation } = useShell();

  async function end(): Promise<ServiceResult> {
    const answer = await liveScreenShareService.endLiveShare(liveSessionId);
    if (!answer.ok) return answer;
    if (!isEndedLiveStatus(answer.data.status)) return failure('LIVE_END_FAILED', 'The broadcast goes on.');
    await use(preparedBroadcast).leave(liveSessionId);
    return answer;
  }
  return (
    <FormDialog
      role="alertdialog"
      size="s"
      title={t('end.title')}
      description={t('end.body')}
      verb={t('end.verb')}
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
