import { useEffect } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { voiceSession } from '../session/voiceSession.ts';
import type { VoiceMediaTrack } from '../session/voiceSnapshot.ts';
import { MediaQualityIndicator } from './MediaQualityIndicator.tsx';
import { ScreenShareQualityFields } from './ScreenShareQualityFields.tsx';

const loadDialog = async () => (await import('./ScreenSharePickerModal.tsx')).ScreenSharePickerModal;

/** How well a shared screen gets across; whoever shares it can change that, or show something else. */
export function ScreenQualityDialog({ of: { id, isLocal }, onClose }: DialogProps & { of: VoiceMediaTrack }) {
  const { dialogs } = useShell();
  const { t } = useTranslation('voice');
  const share = useShellValue(
    shell => shell.use(voiceSession),
    // One's own may begin anew in another size.
    ({ screenShares }) => screenShares.find(one => (isLocal ? one.isLocal : one.id === id)),
  );
  const isOver = useShellValue(
    shell => shell.use(voiceSession),
    ({ screenSharing }) => isLocal && !screenSharing,
  );
  useEffect(() => {
    // It would come back by itself with the next one.
    if (isOver) onClose();
  });
  function chooseAnother(): void {
    onClose();
    dialogs.open(loadDialog, {});
  }
  return (
    <Dialog
      open={share !== undefined}
      title={t('hdMedia.screenTitle')}
      onClose={onClose}
      actions={isLocal && <Button onClick={chooseAnother}>{t('picker.another')}</Button>}
    >
      {isLocal && <ScreenShareQualityFields active />}
      {share && <MediaQualityIndicator shareId={share.id} isLocal={isLocal} />}
    </Dialog>
  );
}
