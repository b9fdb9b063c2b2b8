import { useRef } from 'react';
import { countCharacters } from '#core/values/countCharacters.ts';
import { keysOf } from '#core/values/keysOf.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { writeUsed } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { sending } from '../../center/sending.ts';
import { useDialogRecorder } from '../../center/unclearDecisions.ts';
import type { ReviewDraft } from '../reviewDrafts.ts';
import type { ReviewContext, ReviewDecision } from '../reviewRecords.ts';
import { sendReviewDecision } from '../sendReviewDecision.ts';

interface ReviewDecisionDialogProps {
  /** As the operator saw it when they decided. */
  context: ReviewContext;
  decision: ReviewDecision;
  product: string;
  draft: ReviewDraft;
  onChange: (changes: Partial<ReviewDraft>) => void;
  onRefused: () => void;
  /** What was written isn't needed any more. */
  onRecorded: () => void;
  /** With the state that the revision has now, which a colleague may have changed since. */
  onDone: (state: string) => void;
  onClose: () => void;
}

/** What comes of each. */
const effects = {
  approved: 'write.approval',
  requires_changes: 'changesNext',
  rejected: 'changesNext',
  suspended: 'suspendedNext',
} as const satisfies Record<ReviewDecision, string>;
/** In characters, as people count them. */
const longest = { reason: 80, explanation: 1_000, note: 4_000 } as const;

/** Where an operator says why, before it is recorded. The business reads the explanation and nothing else. */
export function ReviewDecisionDialog(props: ReviewDecisionDialogProps) {
  const { context, decision, product, draft, onChange, onRefused, onRecorded, onDone, onClose } = props;
  const { t, locale } = useTranslation('productReview');
  const send = useDialogRecorder();
  const state = useRef('');
  const reason = draft.reason.trim();
  const explanation = draft.explanation.trim();
  const note = draft.note.trim();
  const isApproval = decision === 'approved';
  const needsNote = decision === 'rejected' || decision === 'suspended';
  const isSaid = reason !== '' && (isApproval || explanation !== '') && (!needsNote || note !== '');
  const isFitting = keysOf(longest).every(name => countCharacters(draft[name].trim()) <= longest[name]);

  /** A field with how much is written in it, beside what may be. */
  const bind = (name: keyof typeof longest) => ({
    // To a field of the page, many characters are two.
    maxLength: 2 * longest[name],
    value: draft[name],
    onChange: (next: string) => onChange({ [name]: next }),
  });
  function hint(name: keyof typeof longest, more: string | false = false) {
    const used = writeUsed(countCharacters(draft[name].trim()), longest[name], locale);
    return [more, used].filter(Boolean).join(' · ');
  }

  async function record(): Promise<ServiceResult | undefined> {
    const requestId = crypto.randomUUID();
    const wish = { decision, reasonCode: reason, publicReason: explanation || null, internalNotes: note || null };
    const { identity, contextDigest } = context;
    const media = context.media.map(({ mediaId }) => ({ mediaId }));
    const answer = await send(
      { recordId: identity.revisionId, title: product, verb: t(`verb.${decision}`), topic: 'productReviewRefusal' },
      sending(sendReviewDecision, [{ identity, contextDigest, media }, wish, requestId]),
      onRecorded,
    );
    if (answer?.ok) state.current = String(answer.data);
    else onRefused();
    if (!answer) onClose();
    return answer;
  }
  return (
    <FormDialog
      title={t(`verb.${decision}`)}
      description={product}
      verb={t('write.record')}
      busyVerb={t('write.sending')}
      cancelVerb={t('write.back')}
      kind={needsNote ? 'danger' : 'primary'}
      topic="productReviewRefusal"
      failure={t('productReviewRefusal.SERVER_ERROR')}
      isComplete={isSaid && isFitting}
      onSubmit={record}
      onDone={() => onDone(state.current)}
      onClose={onClose}
    >
      <p>{t('write.only')}</p>
      <p>{t(effects[decision])}</p>
      <Field
        label={t('write.explanation')}
        hint={hint('explanation', isApproval && t('write.optional'))}
        required={!isApproval}
      >
        <TextArea rows={4} {...bind('explanation')} />
      </Field>
      <Field label={t('write.reason')} hint={hint('reason')} required>
        <TextInput {...bind('reason')} />
      </Field>
      <Field label={t('write.note')} hint={hint('note', t('write.teamOnly'))} required={needsNote}>
        <TextArea rows={2} {...bind('note')} />
      </Field>
    </FormDialog>
  );
}
