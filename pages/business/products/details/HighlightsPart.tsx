import { NamedField } from '../fields/EditorSelectField.tsx';
import { productText } from '../productText.ts';
import { highlightIcons, type ItemOf } from '../structuredProductDetails.ts';
import type { PartProps } from './partProps.ts';
import { SectionPart } from './SectionPart.tsx';
import { WordsFields } from './WordsFields.tsx';

/** What speaks for the product, in a few words each. */
export function HighlightsPart({ choices, ...part }: PartProps<'highlights'>) {
  const { t } = productText.useTexts();
  const make = (): ItemOf<'highlights'> => ({
    id: crypto.randomUUID(),
    title: '',
    description: '',
    attributeId: null,
    iconKey: null,
  });
  return (
    <SectionPart
      {...part}
      part="highlights"
      title={t('highlight.title')}
      titleOf={({ title }) => title || t('highlight.new')}
      add={{ label: t('highlight.add'), make }}
    >
      {({ title, description, attributeId, iconKey }, change) => (
        <>
          <WordsFields title={title} description={description} onChange={change} />
          <div className="business-fields">
            <NamedField
              label={t('highlight.icon')}
              none={t('choice.none')}
              options={highlightIcons.map(value => ({ value, label: t(`icon.${value}`) }))}
              value={iconKey}
              onChange={next => change({ iconKey: highlightIcons.find(one => one === next) ?? null })}
            />
            {choices.attributes.length > 0 && (
              <NamedField
                label={t('highlight.attribute')}
                none={t('choice.none')}
                options={choices.attributes}
                value={attributeId}
                onChange={attributeId => change({ attributeId })}
              />
            )}
          </div>
        </>
      )}
    </SectionPart>
  );
}
