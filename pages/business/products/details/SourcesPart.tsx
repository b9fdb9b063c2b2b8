import { EditorSelectField } from '../fields/EditorSelectField.tsx';
import { EditorTextField } from '../fields/EditorTextField.tsx';
import { LinkField } from '../fields/LinkField.tsx';
import { ItemList } from '../ItemList.tsx';
import { productText } from '../productText.ts';
import { type StructuredProductDetails, sourceKinds } from '../structuredProductDetails.ts';
import { DetailPart } from './DetailPart.tsx';
import type { PartProps } from './partProps.ts';

/** Where the business has what it says from. */
export function SourcesPart({
  details: { sourceObservations: sources },
  onChange,
  faultIn,
}: PartProps<'sourceObservations'>) {
  const { t } = productText.useTexts();
  const make = (): StructuredProductDetails['sourceObservations'][number] => ({
    id: crypto.randomUUID(),
    kind: 'seller_manual',
    publicUrl: null,
    note: '',
  });
  return (
    <DetailPart title={t('source.title')} count={sources.length} help={t('source.help')}>
      <ItemList
        items={sources}
        onChange={sourceObservations => onChange({ sourceObservations })}
        titleOf={(_, index) => t('source.numbered', { number: index + 1 })}
        add={{ label: t('source.add'), make }}
        faulty={faultIn('sourceObservations')}
      >
        {({ kind, publicUrl, note }, change) => (
          <>
            <div className="business-fields">
              <EditorSelectField
                label={t('source.kind')}
                options={sourceKinds.map(value => ({ value, label: t(`source.${value}`) }))}
                value={kind}
                onChange={kind => change({ kind })}
              />
              <LinkField label={t('source.link')} value={publicUrl} onChange={publicUrl => change({ publicUrl })} />
            </div>
            <EditorTextField
              lines
              label={t('source.note')}
              value={note}
              longest={20_000}
              onChange={note => change({ note })}
            />
          </>
        )}
      </ItemList>
    </DetailPart>
  );
}
