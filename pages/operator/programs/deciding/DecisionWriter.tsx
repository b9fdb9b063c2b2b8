import { type ReactNode, useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Button, type ButtonProps } from '#ui/controls/Button.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { longestReason, type OperatorDraft, useDecisionDraft } from './decisionDrafts.ts';
import { isTooLong } from './isTooLong.ts';
import './DecisionWriter.css';

export interface Decision<Name extends string> {
  readonly name: Name;
  readonly verb: string;
  readonly kind?: ButtonProps['kind'];
  /** Something that has to be there first is missing. */
  readonly isBlocked?: boolean;
  /** The applicant needn't read why. */
  readonly isPlain?: boolean;
}

interface DecisionWriterProps<Name extends string> {
  applicationId: string;
  applicant: string;
  decisions: readonly Decision<Name>[];
  /** What else belongs to a decision, and is read again before it is recorded. */
  extra?: ReactNode;
  describeExtra?: ((name: Name) => ReactNode) | undefined;
  /** Answers nothing when it is said elsewhere what has become of it. */
  onDecide: (decision: Decision<Name>, draft: OperatorDraft) => Promise<ServiceResult | undefined>;
  onDone: (name: Name) => void;
}

const longest = { reason: longestReason, note: 4_000 } as const;

/** Where operators write why, and decide. What they are about to record stands before them once more. */
export function DecisionWriter<Name extends string>({
  applicationId,
  applicant,
  decisions,
  extra,
  describeExtra,
  onDecide,
  onDone,
}: DecisionWriterProps<Name>) {
  const { t, locale } = useTranslation('programs');
  const [field, setField] = useState<keyof typeof longest>('reason');
  /** With the application as it was when the operator chose, whatever becomes of it meanwhile. */
  const [chosen, setChosen] = useState<Decision<Name> & Pick<DecisionWriterProps<Name>, 'applicant' | 'onDecide'>>();
  const { draft, change, clear } = useDecisionDraft(applicationId);
  const isExplained = draft.reason.trim() !== '';
  const excess = (['reason', 'note'] as const).find(name => isTooLong(draft[name], longest[name]));
  const wanting = isExplained ? [] : decisions.filter(({ isPlain }) => !isPlain);
  const verbs = new Intl.ListFormat(getUiLanguageTag(locale)).format(wanting.map(({ verb }) => verb));

  return (
    <div className="operator-decision">
      <Segmented
        fill
        label={t('writer.label')}
        value={field}
        options={[
          { value: 'reason', label: t('writer.toApplicant') },
          { value: 'note', label: t('writer.internal') },
        ]}
        onChange={setField}
      />
      <TextArea
        rows={3}
        aria-label={t(`writer.${field}`)}
        placeholder={t(`writer.${field}`)}
        value={draft[field]}
        onChange={text => change({ [field]: text })}
      />
      {excess && (
        <small role="alert">
          {joinLabel(t(`writer.${excess}`), t('tooLong', { limit: writeNumber(longest[excess], locale) }), locale)}
        </small>
      )}
      {extra}
      {wanting.length > 0 && <small>{t('writer.needed', { verbs })}</small>}
      <div>
        {decisions.map(decision => (
          <Button
            key={decision.name}
            data-program-action={decision.name}
            kind={decision.kind}
            disabled={decision.isBlocked || excess !== undefined || !(isExplained || decision.isPlain)}
            onClick={() => setChosen({ ...decision, applicant, onDecide })}
          >
            {decision.verb}
          </Button>
        ))}
      </div>
      {chosen && (
        <FormDialog
          size="s"
          title={chosen.verb}
          description={chosen.applicant}
          verb={t('writer.record')}
          topic="programRefusal"
          onSubmit={async () => {
            const answer = await chosen.onDecide(chosen, draft);
            if (!answer) setChosen(undefined);
            return answer;
          }}
          onDone={() => {
            clear();
            setChosen(undefined);
            onDone(chosen.name);
          }}
          onClose={() => setChosen(undefined)}
        >
          {isExplained && <blockquote className="operator-decision-reason">{draft.reason}</blockquote>}
          {describeExtra?.(chosen.name)}
          {draft.note.trim() && (
            <p className="operator-decision-note">
              <strong>{t('writer.note')}</strong> {draft.note}
            </p>
          )}
        </FormDialog>
      )}
    </div>
  );
}
