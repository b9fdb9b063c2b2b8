import { NamedField } from '../fields/ChoiceField.tsx';
import { WrittenField } from '../fields/WrittenField.tsx';
import { highlightIcons, type ItemOf } from '../productDetails.ts';
import { productText } from '../productText.ts';
import type { PartProps } from './partProps.ts';
import { SectionPart } from './SectionPart.tsx';

/** What speaks for the product, in a few words each. */
export function HighlightsPart({ choices, ...part }: PartProps) {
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
          <WrittenField
            required
            label={t('item.title')}
            value={title}
            longest={240}
            onChange={title => change({ title })}
          />
          <WrittenField
            lines
            label={t('item.description')}
            value={description}
            longest={20_000}
            onChange={description => change({ description })}
          />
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
