import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { EditorSelectField } from '../fields/EditorSelectField.tsx';
import { EditorTextField } from '../fields/EditorTextField.tsx';
import { LinkField } from '../fields/LinkField.tsx';
import { MeasureField } from '../fields/MeasureField.tsx';
import { slugFromName } from '../fields/slugFromName.ts';
import { productText } from '../productText.ts';
import { attributeKinds, attributeStates, type DetailedValue, type ItemOf } from '../structuredProductDetails.ts';
import type { DetailChoices } from './detailChoices.ts';
import { SourceField } from './SourceField.tsx';

type Attribute = ItemOf<'specifications'>['attributes'][number];

interface AttributeFieldsProps {
  attribute: Attribute;
  choices: DetailChoices;
  onChange(changes: Partial<Attribute>): void;
}

const emptyValues: Readonly<Record<Attribute['kind'], DetailedValue>> = {
  text: '',
  number: Number.NaN,
  boolean: false,
  list: [],
  date: '',
  link: '',
  range: { min: Number.NaN, max: Number.NaN },
};

export function AttributeFields({ attribute, choices, onChange }: AttributeFieldsProps) {
  const { t } = productText.useTexts();
  const { key, label, state, kind, unit, observationId } = attribute;
  /** Until somebody writes another, it follows the name. */
  const isKeyOwn = key !== '' && key !== slugFromName(label);
  return (
    <div className="business-fields">
      <EditorTextField
        required
        label={t('attribute.name')}
        value={label}
        longest={240}
        onChange={next => onChange({ label: next, ...(!isKeyOwn && { key: slugFromName(next) }) })}
      />
      <EditorTextField
        required
        label={t('attribute.key')}
        value={key}
        longest={240}
        onChange={key => onChange({ key })}
      />
      <EditorSelectField
        label={t('attribute.state')}
        options={attributeStates.map(value => ({ value, label: t(`attribute.${value}`) }))}
        value={state}
        onChange={state => onChange({ state, value: state === 'provided' ? emptyValues[kind] : null })}
      />
      {state === 'provided' && (
        <>
          <EditorSelectField
            label={t('attribute.kind')}
            options={attributeKinds.map(value => ({ value, label: t(`kind.${value}`) }))}
            value={kind}
            onChange={kind => onChange({ kind, value: emptyValues[kind] })}
          />
          <ValueField attribute={attribute} onChange={value => onChange({ value })} />
          <EditorTextField
            label={t('attribute.unit')}
            value={unit}
            longest={240}
            onChange={next => onChange({ unit: next || null })}
          />
        </>
      )}
      <SourceField choices={choices} value={observationId} onChange={observationId => onChange({ observationId })} />
    </div>
  );
}

interface ValueFieldProps {
  attribute: Attribute;
  onChange(value: DetailedValue): void;
}

function ValueField({ attribute: { kind, value }, onChange }: ValueFieldProps) {
  const { t } = productText.useTexts();
  const name = t('attribute.value');
  if (kind === 'boolean') return <Checkbox checked={value === true} label={t('attribute.yes')} onChange={onChange} />;
  if (kind === 'number') return <MeasureField any label={name} value={value as number} onChange={onChange} />;
  if (kind === 'range') {
    const { min, max } = value as { min: number; max: number };
    return (
      <>
        <MeasureField
          any
          label={t('attribute.least')}
          value={min}
          onChange={next => onChange({ min: next ?? 0, max })}
        />
        <MeasureField
          any
          label={t('attribute.most')}
          value={max}
          onChange={next => onChange({ min, max: next ?? 0 })}
        />
      </>
    );
  }
  if (kind === 'list') {
    const lines = (value as readonly string[]).join('\n');
    return (
      <EditorTextField
        lines
        label={t('attribute.lines')}
        value={lines}
        onChange={next => onChange(next ? next.split(/\r?\n/) : [])}
      />
    );
  }
  const text = value as string;
  if (kind === 'link') return <LinkField label={name} value={text} onChange={next => onChange(next ?? '')} />;
  return <EditorTextField label={name} value={text} longest={20_000} onChange={onChange} />;
}
