import { type ReactNode, useState } from 'react';
import { countCharacters } from '#core/values/countCharacters.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { writeUsed } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import type { Option } from '#ui/choices/option.ts';
import { Button, type ButtonProps } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { DeskPane } from '../center/DeskPane.tsx';
import type { Sending } from '../center/sending.ts';
import { UnclearDecision } from '../center/UnclearDecision.tsx';
import { useDialogRecorder, useUnclearDecision } from '../center/unclearDecisions.ts';
import type { PaneWays } from './DecisionDesk.tsx';
import { useReason } from './operatorReasons.ts';

interface Decision<Name extends string> {
  readonly name: Name;
  readonly verb: string;
  readonly kind?: ButtonProps['kind'];
  /** It takes something away from people. */
  readonly isHarsh?: boolean;
  /** What comes of it, where somebody could think otherwise. */
  readonly hint?: string | undefined;
  /** One of these is what the people concerned read. The written reason then stays with the operators. */
  readonly answers?: { readonly label: string; readonly hint: string; readonly options: readonly Option[] };
}

interface DecisionPaneProps<Name extends string> extends PaneWays {
  recordId: string;
  title: string;
  /** Changes with what the operator reads, where its writer can take it back and hand in something else meanwhile. */
  version?: string;
  decisions: readonly Decision<Name>[];
  /** Of the reason, in characters. */
  shortest?: number;
  /** What the reason is called where people outside read it. */
  explanation?: string;
  /** What the reason is called among operators, where it isn't just one. */
  reasonLabel?: string;
  /** What is said once it is done. */
  recorded?: ((name: Name) => string) | undefined;
  /** What is sent to the backend. Without it nothing can be decided yet. */
  decide: ((name: Name, reason: string, requestId: string, told: string | null) => Sending) | undefined;
  children: ReactNode;
}

interface Chosen<Name extends string> extends Decision<Name> {
  readonly decide: NonNullable<DecisionPaneProps<Name>['decide']>;
}

/** In characters. */
const longest = { reason: 500, explanation: 1_000 } as const;

/** One record and what can be decided about it, each time with a reason. */
export function DecisionPane<Name extends string>(props: DecisionPaneProps<Name>) {
  const { recordId, title, version, decisions, shortest = 1, explanation, reasonLabel, recorded, decide } = props;
  const { isGone, onChanged, onClose, children } = props;
  const { t, locale } = useTranslation('operations');
  const { t: tDesk } = useTranslation('reportDesks');
  const { t: tCommon } = useTranslation('common');
  const [readVersion, setReadVersion] = useState(version);
  /** With the record as it was when the operator chose, whatever becomes of it meanwhile. */
  const [chosen, setChosen] = useState<Chosen<Name>>();
  const [told, setTold] = useState<string | null>(null);
  const { reason: typed, change } = useReason(recordId);
  const unclear = useUnclearDecision(recordId);
  const send = useDialogRecorder();
  // Nobody sees the signs that come along with some copied texts, and the backend refuses them. Among operators it is
  // kept as one line.
  const reason = (
    explanation ? typed.replaceAll(/[^\P{Cc}\t\n\r]/gu, '') : typed.replaceAll(/[\s\p{Cc}]+/gu, ' ')
  ).trim();
  const length = countCharacters(reason);
  const most = longest[explanation ? 'explanation' : 'reason'];

  async function record({ name, verb, answers, decide }: Chosen<Name>): Promise<ServiceResult | undefined> {
    const requestId = crypto.randomUUID();
    const answer = await send(
      { recordId, title, verb, topic: 'caseRefusal' },
      decide(name, reason, requestId, answers ? told : null),
      () => change(''),
    );
    onChanged();
    if (!answer) setChosen(undefined);
    return answer;
  }
  return (
    <DeskPane
      title={title}
      onClose={onClose}
      foot={
        unclear ? (
          <UnclearDecision isInPane decision={unclear} onRecorded={onClose} />
        ) : isGone ? (
          <Notice tone="warning">{tDesk('caseRefusal.VERSION_CONFLICT')}</Notice>
        ) : version !== readVersion ? (
          <Notice
            tone="warning"
            action={{ label: tCommon('action.continue'), onSelect: () => setReadVersion(version) }}
          >
            {tDesk('caseRefusal.STATE_CHANGED')}
          </Notice>
        ) : (
          decide &&
          decisions.length > 0 &&
          decisions.map(decision => (
            <Button key={decision.name} kind={decision.kind} onClick={() => setChosen({ ...decision, decide })}>
              {decision.verb}
            </Button>
          ))
        )
      }
    >
      {children}
      {chosen && (
        <FormDialog
          size="s"
          title={chosen.verb}
          description={title}
          verb={t('decide.confirm')}
          kind={chosen.isHarsh ? 'danger' : 'primary'}
          topic="caseRefusal"
          failure={tDesk('caseRefusal.NOT_RECORDED')}
          isComplete={length >= shortest && length <= most && (!chosen.answers || told !== null)}
          onSubmit={() => record(chosen)}
          onDone={() => {
            pushToast(recorded?.(chosen.name) ?? t('decide.recorded'), 'success');
            onClose();
          }}
          onClose={() => setChosen(undefined)}
        >
          {chosen.answers && (
            <Field label={chosen.answers.label} hint={chosen.answers.hint} required>
              <Select options={chosen.answers.options} value={told} onChange={setTold} />
            </Field>
          )}
          <Field
            label={explanation ?? reasonLabel ?? t('decide.reason')}
            hint={[chosen.hint, writeUsed(length, most, locale)].filter(Boolean).join(' · ')}
            required
          >
            {/* To a field of the page, many characters are two. */}
            <TextArea rows={4} maxLength={2 * most} value={typed} onChange={change} data-dialog-initial-focus />
          </Field>
        </FormDialog>
      )}
    </DeskPane>
  );
}
