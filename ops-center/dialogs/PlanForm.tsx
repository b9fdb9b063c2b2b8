/*
 * Turns a record of field descriptions into a dialog with a form, and holds the typed values as
 * strings under the same names. Each change goes through change into values, and submit hands all
 * of them to onSubmit. A returned string is shown as the refusal and the form stays open; closing
 * after a success is up to onSubmit. From the first change until the form goes away, reportWriting
 * is told that somebody is writing.
 */
import { type SubmitEvent, useEffect, useEffectEvent, useId, useState } from 'react';
import type { Option } from '#ui/choices/option.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { usePlanning } from '../frame/planningContext.ts';
import { DayField } from './DayField.tsx';
import { PlanDialog } from './PlanDialog.tsx';

interface PlanField {
  readonly label: string;
  readonly value: string;
  readonly kind?: 'date' | 'long';
  /** The longest text that it takes. */
  readonly limit?: number;
  readonly options?: readonly Option[];
  /** Takes a whole row, as the first field and long texts always do. */
  readonly isWide?: boolean;
}

interface PlanFormProps<Name extends string> {
  title: string;
  fields: Readonly<Record<Name, PlanField>>;
  hint?: string;
  /** Stores what was written, or answers why it can't. */
  onSubmit(values: Record<Name, string>): string | undefined;
}

/** Writes a part of the plan. It stays with all that was written until that is stored. */
export function PlanForm<Name extends string>({ title, fields, hint, onSubmit }: PlanFormProps<Name>) {
  const { t, show, reportWriting } = usePlanning();
  const texts = useUiTexts();
  // The submit button lies in the dialog's actions, outside the form element, and reaches it only
  // through this id.
  const form = useId();
  // The order in which the caller writes the fields is the order on the page. It also decides
  // which one is first and so takes a whole row.
  const entries = Object.entries<PlanField>(fields) as [Name, PlanField][];
  // Read only on the first render. Callers build new fields each time they render, and their
  // values must not overwrite what has been typed since.
  const [values, setValues] = useState(
    () => Object.fromEntries(entries.map(([name, { value }]) => [name, value])) as Record<Name, string>,
  );
  const [refusal, setRefusal] = useState<string>();
  const [isWriting, setWriting] = useState(false);
  // Lets the effect call the newest reportWriting without depending on it. As a dependency, a new
  // function would make the effect report false and then true again.
  const report = useEffectEvent(reportWriting);
  // Nothing sets isWriting back, so the cleanup runs when the form is taken away, be it by saving
  // or cancelling. Typing the first text again still counts as writing.
  useEffect(() => {
    if (!isWriting) return;
    report(true);
    return () => report(false);
  }, [isWriting]);

  function change(name: Name, value: string) {
    setValues({ ...values, [name]: value });
    setWriting(true);
  }
  function submit(event: SubmitEvent) {
    // Without this the browser would send the form itself and load a page, and the typed values
    // would be lost.
    event.preventDefault();
    // Undefined clears an earlier refusal. Until the next submit, a refusal stays in sight even
    // while the reader corrects the field.
    setRefusal(onSubmit(values));
  }
  function control(name: Name, { kind, limit, options }: PlanField) {
    // The limit reaches only the two text controls, as a maxLength; choices and days are given
    // just value and onChange.
    const common = { value: values[name], maxLength: limit, onChange: (value: string) => change(name, value) };
    // Options come before kind, so a field that has both becomes a Select.
    if (options) return <Select options={options} value={common.value} onChange={common.onChange} />;
    if (kind === 'long') return <TextArea {...common} />;
    if (kind === 'date') return <DayField value={common.value} onChange={common.onChange} />;
    return <TextInput {...common} />;
  }
  return (
    <PlanDialog
      title={title}
      size={entries.length > 4 ? 'l' : 'm'}
      ignoresPressBeside
      actions={
        <>
          {refusal && (
            <Notice tone="danger" icon="warning">
              {refusal}
            </Notice>
          )}
          <Button onClick={() => show(null)}>{texts.cancel}</Button>
          <Button type="submit" form={form} kind="primary">
            {t('savePlan')}
          </Button>
        </>
      }
    >
      <Form id={form} className="ui-dialog-form planning-form" onSubmit={submit}>
        {entries.map(([name, field], at) => (
          <div key={name} data-wide={at === 0 || field.isWide || field.kind === 'long'}>
            <Field label={field.label}>{control(name, field)}</Field>
          </div>
        ))}
        {hint && (
          <p className="planning-scope" data-wide>
            {hint}
          </p>
        )}
      </Form>
    </PlanDialog>
  );
}
