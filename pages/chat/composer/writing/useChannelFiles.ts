import { useEffect, useState } from 'react';
import { loggingService } from '#core/logging/loggingService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';
import { attachmentService } from '../../files/attachmentService.ts';
import type { WorkspaceAttachment } from '../../history/workspaceMessage.ts';
import { formatAttachmentValidationMessage } from '../formatAttachmentValidationMessage.ts';
import { createStagedFiles } from '../stagedFiles.ts';
import { type ChannelOfPerson, removeFromChannel, uploadToChannel } from '../uploading/uploadToChannel.ts';

/** The files that somebody is about to send to a channel. Those that are left behind leave storage again. */
export function useChannelFiles(place: ChannelOfPerson) {
  const { t, locale } = useTranslation('messaging');
  const describe = useCoreSocialError();
  const { use } = useShell();
  const [staged] = useState(() =>
    createStagedFiles<WorkspaceAttachment>({
      upload: uploadToChannel(place, use(attachmentService)),
      removeStored: removeFromChannel,
      describeFailure: error => describe(error, true),
    }),
  );
  useEffect(() => staged.clear, [staged]);
  const files = useStoreValue(staged);
  return {
    files,
    deliver: staged.deliver,
    cancel: staged.cancel,
    remove: staged.remove,
    add(added: Iterable<File>) {
      for (const { file, ...refusal } of staged.add(added)) {
        const { code } = refusal;
        const { type, size } = file;
        loggingService.logWarn('Attachment rejected before preview', { code, type: type || 'unknown', size });
        pushToast(formatAttachmentValidationMessage(refusal, t), 'error', file.name);
      }
    },
    async retry(id: string) {
      const name = files.find(file => file.id === id)?.name ?? '';
      if (await staged.retry(id)) pushToast(communityMessagingCopy(locale, 'uploaded', { name }), 'success');
    },
  };
}
