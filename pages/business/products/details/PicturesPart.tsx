import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { EditorSelectField } from '../fields/EditorSelectField.tsx';
import { EditorTextField } from '../fields/EditorTextField.tsx';
import { ItemList } from '../ItemList.tsx';
import { productText } from '../productText.ts';
import { mediaRoles, type StructuredProductDetails } from '../structuredProductDetails.ts';
import { DetailPart } from './DetailPart.tsx';
import { listMedia } from './detailChoices.ts';
import type { PartProps } from './partProps.ts';
import { VariantsField } from './VariantsField.tsx';

interface PicturesPartProps extends PartProps<'mediaAssignments'> {
  /** Those of the saved draft. Whoever has taken one out can have it back with its words. */
  saved: StructuredProductDetails['mediaAssignments'];
  addresses: ReadonlyMap<string, string>;
}

/** What the product's pictures show. New ones come from beside the form. */
export function PicturesPart({ details, saved, choices, onChange, faultIn, addresses }: PicturesPartProps) {
  const { t } = productText.useTexts();
  const { mediaAssignments: media } = details;
  const removed = listMedia(saved, t, 'media.saved').filter(
    ({ value }) => !media.some(({ mediaId }) => mediaId === value),
  );
  if (!media.length && !removed.length) return null;

  function restore(wanted: string) {
    const isFirst = !media.some(({ isPrimary }) => isPrimary);
    const back = saved
      .filter(({ mediaId }) => mediaId === wanted)
      .map(one => ({ ...one, isPrimary: one.isPrimary && isFirst }));
    onChange({ mediaAssignments: [...media, ...back] });
  }
  return (
    <DetailPart title={t('media.title')} count={media.length} help={t('media.help')}>
      <ItemList
        items={media}
        onChange={mediaAssignments => onChange({ mediaAssignments })}
        titleOf={({ mediaId }) => choices.media.find(({ value }) => value === mediaId)?.label ?? ''}
        faulty={faultIn('mediaAssignments')}
        picture={({ mediaId }) => <PageImage src={addresses.get(mediaId)} alt="" />}
      >
        {({ mediaId, role, altText, caption, viewKey, isPrimary, variantIds }, change) => (
          <>
            <div className="business-fields">
              <EditorTextField
                label={t('picture.alt')}
                value={altText}
                onChange={next => change({ altText: next || null })}
              />
              <EditorTextField
                label={t('picture.caption')}
                value={caption}
                onChange={next => change({ caption: next || null })}
              />
              <EditorSelectField
                label={t('picture.role')}
                options={mediaRoles.map(value => ({ value, label: t(`picture.${value}`) }))}
                value={role}
                onChange={role => change({ role })}
              />
              <EditorTextField
                label={t('picture.view')}
                value={viewKey}
                longest={240}
                onChange={next => change({ viewKey: next || null })}
              />
            </div>
            <Checkbox
              checked={isPrimary}
              label={t('picture.primary')}
              onChange={isPrimary =>
                onChange({
                  mediaAssignments: media.map(one =>
                    one.mediaId === mediaId ? { ...one, isPrimary } : isPrimary ? { ...one, isPrimary: false } : one,
                  ),
                })
              }
            />
            <VariantsField label={t('choice.variants')} choices={choices} value={variantIds} onChange={change} />
          </>
        )}
      </ItemList>
      {removed.map(({ value, label }) => (
        <Button key={value} icon="refresh" size="s" onClick={() => restore(value)}>
          {t('picture.restore', { name: label })}
        </Button>
      ))}
    </DetailPart>
  );
}
