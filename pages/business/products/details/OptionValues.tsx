import { useState } from 'react';
import { Button } from '#ui/controls/Button.tsx';
import { EditorTextField } from '../fields/EditorTextField.tsx';
import { type ItemAct, ItemTools } from '../ItemHead.tsx';
import { productText } from '../productText.ts';
import type { ProductOption } from '../structuredProductDetails.ts';

type Value = ProductOption['values'][number];

interface OptionValuesProps {
  values: readonly Value[];
  onChange(values: readonly Value[]): void;
}

export const makeValue = (): Value => ({ id: crypto.randomUUID(), label: '', position: 0, swatchHex: null });

const isColor = (value: string | null): value is string => value !== null && /^#[\da-f]{6}$/i.test(value);

/** What buyers choose from. Most values are a word, so each has one line, and the next can be typed at once. */
export function OptionValues({ values, onChange }: OptionValuesProps) {
  const { t } = productText.useTexts();
  const [added, setAdded] = useState<string>();

  function act(what: ItemAct, id: string) {
    const index = values.findIndex(one => one.id === id);
    const others = values.toSpliced(index, 1);
    onChange(what === 'remove' ? others : others.toSpliced(index + (what === 'up' ? -1 : 1), 0, values[index]!));
  }
  function append() {
    const value = makeValue();
    setAdded(value.id);
    onChange([...values, value]);
  }
  return (
    <div className="business-option-values">
      {values.map(({ id, label, swatchHex }, index) => {
        const name = label || t('option.numbered', { number: index + 1 });
        const change = (changes: Partial<Value>) => onChange(values.with(index, { ...values[index]!, ...changes }));
        return (
          <fieldset key={id} aria-label={name}>
            <EditorTextField
              required
              label={t('option.value')}
              value={label}
              longest={240}
              autoFocus={id === added}
              onChange={label => change({ label })}
            />
            <EditorTextField
              label={t('option.swatch')}
              value={swatchHex}
              placeholder="#e9733a"
              onChange={next => change({ swatchHex: next.trim() || null })}
              error={swatchHex && !isColor(swatchHex) ? t('fault.colour') : undefined}
              end={
                <input
                  type="color"
                  className="business-swatch"
                  aria-label={t('option.pickColor', { name })}
                  data-empty={!isColor(swatchHex)}
                  value={isColor(swatchHex) ? swatchHex : '#000000'}
                  onChange={({ target }) => change({ swatchHex: target.value })}
                />
              }
            />
            <span>
              <ItemTools
                id={id}
                name={name}
                removeLabel={t('option.removeValue')}
                canUp={index > 0}
                canDown={index < values.length - 1}
                act={act}
              />
            </span>
          </fieldset>
        );
      })}
      <Button icon="plus" size="s" onClick={append}>
        {t('option.addValue')}
      </Button>
    </div>
  );
}
