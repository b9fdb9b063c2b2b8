import { useState } from 'react';
import { writeUsed } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { podcastText } from '../parts/podcastText.ts';
import { longestReason, podcastModerationService, shortestReason } from '../podcastModerationService.ts';
import type { ModerationDialogProps } from './moderationDialog.ts';

const verbs = {
  comment: 'moderation.removeComment',
  archive: 'moderation.archive',
  unpublish: 'moderation.unpublish',
} as const;
const hints = {
  comment: 'comments.deleteHint',
  archive: 'confirm.archiveHint',
  unpublish: 'confirm.unpublishHint',
} as const;

export function ModerationDialog({ act, label, onDone, onClose }: ModerationDialogProps) {
  const { t, locale } = podcastText.useTexts();
  const { t: tCommon } = useTranslation('common');
  const { t: tCommunity } = useTranslation('community');
  const [reason, setReason] = useState('');
  const { kind, id } = act;
  return (
    <FormDialog
      title={t(verbs[kind])}
      description={label}
      verb={t(verbs[kind])}
      kind="danger"
      isComplete={reason.trim().length >= shortestReason}
      onSubmit={() =>
        kind === 'comment'
          ? podcastModerationService.moderateComment(id, reason)
          : podcastModerationService.moderateEpisode(id, kind, reason)
      }
      onDone={() => {
        pushToast(tCommon('status.success'), 'success');
        onDone?.(reason.trim());
        onClose();
      }}
      onClose={onClose}
    >
      <p>{t(hints[kind])}</p>
      <Field
        required
        label={tCommunity('moderation.modal.reason')}
        hint={[tCommunity('ownership.reasonHint'), writeUsed(reason.length, longestReason, locale)].join(' · ')}
      >
        <TextArea rows={4} maxLength={longestReason} value={reason} onChange={setReason} />
      </Field>
    </FormDialog>
  );
}
