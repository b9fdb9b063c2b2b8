import { memo } from 'react';
import type { DetailFault } from '../findDetailFault.ts';
import type { ProductDetails } from '../productDetails.ts';
import { productText } from '../productText.ts';
import { tidyDetails } from '../tidyDetails.ts';
import { ConditionsPart } from './ConditionsPart.tsx';
import { ContentsPart } from './ContentsPart.tsx';
import { DimensionsPart } from './DimensionsPart.tsx';
import { listChoices } from './detailChoices.ts';
import { HighlightsPart } from './HighlightsPart.tsx';
import { HotspotsPart } from './HotspotsPart.tsx';
import { OffersPart } from './OffersPart.tsx';
import { OptionsPart } from './OptionsPart.tsx';
import { PicturesPart } from './PicturesPart.tsx';
import { SourcesPart } from './SourcesPart.tsx';
import { SpecificationsPart } from './SpecificationsPart.tsx';
import { VariantsPart } from './VariantsPart.tsx';
import './DetailsEditor.css';

interface DetailsEditorProps {
  details: ProductDetails;
  /** The pictures that the saved draft has. */
  saved: ProductDetails['mediaAssignments'];
  onChange(details: ProductDetails): void;
  /** Of the product's pictures, by their ids. */
  addresses: ReadonlyMap<string, string>;
  fault: DetailFault | undefined;
}

/** All that a product says beyond its first page. */
export const DetailsEditor = memo(function DetailsEditor(props: DetailsEditorProps) {
  const { details, saved, onChange, addresses, fault } = props;
  const { t } = productText.useTexts();
  const part = {
    details,
    choices: listChoices(details, t),
    onChange: (changes: Partial<ProductDetails>) => onChange(tidyDetails(details, { ...details, ...changes })),
    faultIn: (part: keyof ProductDetails) => (fault?.part === part ? fault.index : undefined),
  };
  return (
    <div className="business-details">
      <PicturesPart {...part} saved={saved} addresses={addresses} />
      <OptionsPart {...part} />
      <VariantsPart {...part} />
      <OffersPart {...part} />
      <SpecificationsPart {...part} />
      <HighlightsPart {...part} />
      <ContentsPart {...part} />
      <ConditionsPart {...part} />
      <DimensionsPart {...part} />
      <HotspotsPart {...part} addresses={addresses} />
      <SourcesPart {...part} />
    </div>
  );
});
