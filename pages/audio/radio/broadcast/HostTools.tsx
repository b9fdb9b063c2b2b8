import { useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { openBroadcastEditor } from '../editor/openBroadcastEditor.ts';
import { radioText } from '../parts/radioText.ts';
import { isPlanned } from '../parts/station.ts';
import { radioService } from '../radioService.ts';
import type { BroadcastProps } from './RadioLivePanel.tsx';

/** Takes a broadcast on the air and off again, or calls it off before. */
export function HostTools({ station, broadcast }: BroadcastProps) {
  const { t } = radioText.useTexts();
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const [isBusy, setBusy] = useState(false);

  async function act(change: () => Promise<ServiceResult>, done: string) {
    setBusy(true);
    const answer = await change();
    setBusy(false);
    if (answer.ok) pushToast(done, 'success');
    else pushFailure(answer.error);
    station.broadcasts.reload();
  }
  async function stop(how: 'end' | 'cancel') {
    const question = {
      title: t(`broadcast.${how}Title`),
      body: t(`broadcast.${how}Hint`),
      verb: t(`broadcast.${how}`),
    };
    const isSure = await askToConfirm(shell, { ...question, refusal: t('broadcast.keep'), tone: 'danger' });
    if (!isSure) return;
    if (how === 'end') await act(() => radioService.endRadioSession(broadcast), t('broadcast.isEnded'));
    else await act(() => radioService.cancelRadioSchedule(broadcast), t('broadcast.isCancelled'));
  }
  if (broadcast.status === 'live') {
    return (
      <Button kind="danger" disabled={isBusy} onClick={() => stop('end')}>
        {t('broadcast.end')}
      </Button>
    );
  }
  if (!isPlanned(broadcast)) return null;
  return (
    <>
      <IconButton icon="trash" label={t('broadcast.cancel')} disabled={isBusy} onClick={() => stop('cancel')} />
      <IconButton
        icon="edit"
        label={tCommon('action.edit')}
        disabled={isBusy}
        onClick={() => openBroadcastEditor(shell, station, broadcast)}
      />
      <Button
        kind="live"
        icon="broadcast"
        busy={isBusy}
        onClick={() => act(() => radioService.goLive(broadcast), t('broadcast.isLive'))}
      >
        {t('broadcast.begin')}
      </Button>
    </>
  );
}
