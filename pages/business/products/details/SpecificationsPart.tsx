import { EditorTextField } from '../fields/EditorTextField.tsx';
import { ItemList } from '../ItemList.tsx';
import { productText } from '../productText.ts';
import type { ItemOf } from '../structuredProductDetails.ts';
import { AttributeFields } from './AttributeFields.tsx';
import type { PartProps } from './partProps.ts';
import { SectionPart } from './SectionPart.tsx';

type Group = ItemOf<'specifications'>;

/** What can be looked up: material, power, weight of the parcel. */
export function SpecificationsPart({ choices, ...part }: PartProps<'specifications'>) {
  const { t } = productText.useTexts();
  const makeGroup = (): Group => ({ id: crypto.randomUUID(), title: '', position: 0, attributes: [makeAttribute()] });
  const makeAttribute = (): Group['attributes'][number] => ({
    id: crypto.randomUUID(),
    key: '',
    label: '',
    state: 'provided',
    kind: 'text',
    value: '',
    unit: null,
    observationId: null,
  });
  return (
    <SectionPart
      {...part}
      part="specifications"
      title={t('attribute.groups')}
      titleOf={({ title }) => title || t('attribute.newGroup')}
      add={{ label: t('attribute.addGroup'), make: makeGroup }}
    >
      {({ title, attributes }, change) => (
        <>
          <EditorTextField
            required
            label={t('attribute.groupTitle')}
            value={title}
            longest={240}
            onChange={title => change({ title })}
          />
          <ItemList
            items={attributes}
            onChange={attributes => change({ attributes })}
            titleOf={({ label }) => label || t('attribute.new')}
            add={{ label: t('attribute.add'), make: makeAttribute }}
          >
            {(attribute, change) => <AttributeFields attribute={attribute} choices={choices} onChange={change} />}
          </ItemList>
        </>
      )}
    </SectionPart>
  );
}
