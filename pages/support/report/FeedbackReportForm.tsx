/*
 * Collects a problem report in a dialog and copies it as text. The draft is kept under the key
 * 'feedback' outside the component, so closing the dialog doesn't lose it, and all fields read
 * from it and write to it through one merging setter. On submit the texts are trimmed and handed
 * to the diagnostics service, which builds the report and copies it. Finishing then clears the
 * draft, says so in a toast and closes the dialog.
 */
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useSettingsDraft } from '#settings/dialog/settingsDrafts.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { supportDiagnosticsService } from './supportDiagnosticsService.ts';
import { FEEDBACK_ISSUE_TYPES, FEEDBACK_SEVERITIES } from './supportFeedback.ts';
import './FeedbackReportForm.css';

/**
 * What a new draft starts with, and the source of its type. Without the casts both choices would
 * widen to plain strings and no longer fit the report. The form reuses this one object, so it must
 * not be changed in place.
 */
const empty = {
  issueType: 'ui_layout' as (typeof FEEDBACK_ISSUE_TYPES)[number],
  severity: 'major' as (typeof FEEDBACK_SEVERITIES)[number],
  title: '',
  description: '',
  stepsToReproduce: '',
  expectedResult: '',
  actualResult: '',
  screenshotReference: '',
  includeDiagnostics: true,
  includeLogs: true,
};
type Draft = typeof empty;
/**
 * The names of the draft's texts: each key maps to its own name, or to never where the value is a
 * boolean, and the index at the end gathers what is left. `title` stays and `includeLogs` falls
 * out, so a switch can't be bound as a text. The two choices are strings and count as well.
 */
type TextField = { [Name in keyof Draft]: Draft[Name] extends boolean ? never : Name }[keyof Draft];

/** Asks for everything that a problem needs to be found. What was written stays until it was copied. */
export function FeedbackReportForm({ onClose }: DialogProps) {
  const { t } = useTranslation('support');
  const { t: tCommon } = useTranslation('common');
  const { t: tEvents } = useTranslation('events');
  // There is no draft until something is changed, and none after a report was copied. `empty`
  // stands in both times.
  const [draft = empty, change] = useSettingsDraft<Draft>('feedback');
  // Builds on the draft that is handed in, not on the one from this render, so changes that follow
  // each other quickly don't undo one another. The first change fills in the rest: a new title
  // alone gives a whole draft with severity 'major'.
  const set = (changes: Partial<Draft>) => change((last = empty) => ({ ...last, ...changes }));
  // What a text field needs to show and change its part of the draft. Only the screenshot
  // reference may stay empty. The `required` on the surrounding `Field` says the same a second
  // time, so change both together.
  const bind = (field: TextField, maxLength: number) => ({
    value: draft[field],
    maxLength,
    required: field !== 'screenshotReference',
    onChange: (value: string) => set({ [field]: value }),
  });

  // Goes through the fields by name, so a text added to the draft is trimmed without a change
  // here: “ Filled in ” becomes “Filled in”. The switches pass as they are. The result is returned
  // so that the dialog learns how the copying went.
  function copyFeedbackReport() {
    const texts = Object.entries(draft).map(([name, value]) => [
      name,
      typeof value === 'string' ? value.trim() : value,
    ]);
    // `Object.fromEntries` gives `any` here, so the compiler doesn't check this type. It holds
    // because the step above keeps each name and the type of each value.
    const report: Draft = Object.fromEntries(texts);
    // An empty screenshot reference is passed as undefined, which marks it as not given. The two
    // switches go along, as the service decides by them what to add.
    return supportDiagnosticsService.copyReport({
      ...report,
      screenshotReference: report.screenshotReference || undefined,
    });
  }
  // Clearing the draft belongs here and not in `onClose`, which also runs when people merely leave
  // and want to find their text again.
  function finish() {
    change(() => undefined);
    pushToast(t('feedbackForm.copied'), 'success');
    onClose();
  }

  return (
    <FormDialog
      size="l"
      title={t('feedbackForm.title')}
      description={t('feedbackForm.description')}
      verb={t('feedbackForm.copy')}
      onSubmit={copyFeedbackReport}
      onDone={finish}
      onClose={onClose}
      keepsText
    >
      <div className="support-feedback-pair">
        <Field label={tCommon('communitySettings.category')}>
          <Select
            value={draft.issueType}
            options={FEEDBACK_ISSUE_TYPES.map(value => ({ value, label: t(`feedbackForm.${value}`) }))}
            onChange={issueType => set({ issueType })}
          />
        </Field>
        <Field label={t('feedbackForm.severity')}>
          <Select
            value={draft.severity}
            options={FEEDBACK_SEVERITIES.map(value => ({ value, label: t(`feedbackForm.${value}`) }))}
            onChange={severity => set({ severity })}
          />
        </Field>
      </div>
      <Field label={tEvents('field.title')} required>
        <TextInput {...bind('title', 120)} placeholder={t('feedbackForm.shortTitle')} />
      </Field>
      <Field label={t('feedbackForm.summary')} required>
        <TextArea {...bind('description', 1200)} rows={3} placeholder={t('feedbackForm.summaryHint')} />
      </Field>
      <Field label={t('feedbackForm.steps')} required>
        <TextArea {...bind('stepsToReproduce', 2400)} rows={5} placeholder={t('feedbackForm.stepsHint')} />
      </Field>
      <div className="support-feedback-pair">
        <Field label={t('feedbackForm.expected')} required>
          <TextArea {...bind('expectedResult', 1200)} rows={4} />
        </Field>
        <Field label={t('feedbackForm.actual')} required>
          <TextArea {...bind('actualResult', 1200)} rows={4} />
        </Field>
      </div>
      <Field label={t('feedbackForm.screenshot')}>
        <TextInput {...bind('screenshotReference', 260)} placeholder={t('feedbackForm.screenshotHint')} />
      </Field>
      <Switch
        label={t('feedbackForm.diagnostics')}
        hint={t('feedbackForm.diagnosticsHint')}
        checked={draft.includeDiagnostics}
        onChange={includeDiagnostics => set({ includeDiagnostics })}
      />
      <Switch
        label={t('feedbackForm.logs')}
        hint={t('feedbackForm.logsHint')}
        checked={draft.includeLogs}
        onChange={includeLogs => set({ includeLogs })}
      />
    </FormDialog>
  );
}
