import { memo, useCallback, useDeferredValue, useMemo } from 'react';
import { useSteady } from '#core/state/useSteady.ts';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import type { DetailFault } from '../findDetailFault.ts';
import { productText } from '../productText.ts';
import { pruneStructuredReferences } from '../pruneStructuredReferences.ts';
import type { StructuredProductDetails } from '../structuredProductDetails.ts';
import { ConditionsPart } from './ConditionsPart.tsx';
import { ContentsPart } from './ContentsPart.tsx';
import { DimensionsPart } from './DimensionsPart.tsx';
import { listChoices } from './detailChoices.ts';
import { HighlightsPart } from './HighlightsPart.tsx';
import { HotspotsPart } from './HotspotsPart.tsx';
import { OffersPart } from './OffersPart.tsx';
import { OptionsPart } from './OptionsPart.tsx';
import { PicturesPart } from './PicturesPart.tsx';
import { readingOnly } from './readingOnly.ts';
import { SourcesPart } from './SourcesPart.tsx';
import { SpecificationsPart } from './SpecificationsPart.tsx';
import { VariantsPart } from './VariantsPart.tsx';
import './StructuredDetailsEditor.css';

interface DetailsEditorProps {
  details: StructuredProductDetails;
  /** The pictures that the saved draft has. */
  saved: StructuredProductDetails['mediaAssignments'];
  onChange(details: StructuredProductDetails): void;
  /** Of the product's pictures, by their ids. */
  addresses: ReadonlyMap<string, string>;
  fault: DetailFault | undefined;
}

const Pictures = readingOnly(['mediaAssignments'], PicturesPart);
const Options = readingOnly(['options', 'variants', 'offers', 'defaultVariantId'], OptionsPart);
const Variants = readingOnly(['options', 'variants', 'offers', 'defaultVariantId'], VariantsPart);
const Offers = readingOnly(['offers'], OffersPart);
const Specifications = readingOnly(['specifications'], SpecificationsPart);
const Highlights = readingOnly(['highlights'], HighlightsPart);
const Contents = readingOnly(['packageContents'], ContentsPart);
const Conditions = readingOnly(['conditions'], ConditionsPart);
const Dimensions = readingOnly(['dimensions'], DimensionsPart);
const Hotspots = readingOnly(['hotspots'], HotspotsPart);
const Sources = readingOnly(['sourceObservations'], SourcesPart);

/** All that a product says beyond its first page. */
export const StructuredDetailsEditor = memo(function StructuredDetailsEditor(props: DetailsEditorProps) {
  const { details, saved, onChange, addresses, fault } = props;
  const { t } = productText.useTexts();
  const { part: faultyPart, index: faultyIndex } = fault ?? {};
  const { variants, mediaAssignments, sourceObservations, specifications } = details;
  const choices = useMemo(
    () => listChoices({ variants, mediaAssignments, sourceObservations, specifications }, t),
    [variants, mediaAssignments, sourceObservations, specifications, t],
  );
  const part = {
    details,
    // The other parts call a variant by its new name once its own field shows it.
    choices: useDeferredValue(choices),
    onChange: useSteady((changes: Partial<StructuredProductDetails>) =>
      onChange(pruneStructuredReferences(details, { ...details, ...changes })),
    ),
    faultIn: useCallback(
      (part: keyof StructuredProductDetails) => (part === faultyPart ? faultyIndex : undefined),
      [faultyPart, faultyIndex],
    ),
  };
  return (
    <div ref={takeLostFocus} tabIndex={-1} className="business-details">
      <p className="business-product-hint">{t('details.statements')}</p>
      <Pictures {...part} saved={saved} addresses={addresses} />
      <Options {...part} />
      <Variants {...part} />
      <Offers {...part} />
      <Specifications {...part} />
      <Highlights {...part} />
      <Contents {...part} />
      <Conditions {...part} />
      <Dimensions {...part} />
      <Hotspots {...part} addresses={addresses} />
      <Sources {...part} />
    </div>
  );
});
