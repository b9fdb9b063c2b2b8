import { useEffect, useState } from 'react';
import { loggingService } from '#core/logging/loggingService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { socialErrorKey, useCoreSocialError } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';
import type { WorkspaceAttachment } from '../../history/workspaceMessage.ts';
import { formatAttachmentValidationMessage } from '../formatAttachmentValidationMessage.ts';
import type { FileStorage } from '../messageComposerProps.ts';
import { createStagedFiles } from '../stagedFiles.ts';

/** The files that somebody is about to send. Those that are left behind leave storage again. */
export function useChannelFiles(storage: FileStorage) {
  const { t, locale } = useTranslation('messaging');
  const describe = useCoreSocialError();
  const [staged] = useState(() =>
    createStagedFiles<WorkspaceAttachment>({
      ...storage,
      describeFailure: error => ({
        error: describe(error, true),
        isHeldUp: socialErrorKey(error, true) === 'socialError.network',
      }),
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
