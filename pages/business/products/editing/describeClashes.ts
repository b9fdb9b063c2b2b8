import type { UiLanguageCode } from '#contract/languages.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { type Clash, findNamed } from '#core/values/mergeThreeWay.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { explainPrice } from '../../product/describeOffer.ts';
import { availabilities, type CoreName, type Price, priceOf, productTypes } from '../productCore.ts';
import { productText } from '../productText.ts';
import { seedStructuredDetails } from '../seedStructuredDetails.ts';
import type { StructuredProductDetails } from '../structuredProductDetails.ts';
import { listClashes, type ProductEditorState } from './editedProduct.ts';

export interface DescribedClash {
  readonly id: string;
  readonly label: string;
  readonly own: string;
  readonly current: string;
}

const coreLabels = {
  name: 'core.name',
  slug: 'core.slug',
  shortDescription: 'core.short',
  description: 'core.description',
  productType: 'core.type',
  availability: 'availability.title',
  priceDisplayMode: 'price.amount',
  purchaseUrl: 'core.purchase',
  productUrl: 'core.page',
  supportUrl: 'core.support',
} as const satisfies Partial<Record<CoreName, string>>;

const partLabels = {
  mediaAssignments: 'media.title',
  options: 'option.title',
  variants: 'variant.title',
  defaultVariantId: 'variant.first',
  offers: 'offer.title',
  specifications: 'attribute.groups',
  highlights: 'highlight.title',
  packageContents: 'content.title',
  conditions: 'condition.title',
  dimensions: 'size.title',
  hotspots: 'hotspot.title',
  sourceObservations: 'source.title',
} as const satisfies Partial<Record<keyof StructuredProductDetails, string>>;

/** What a person and others have both changed, with what each of them wants there. */
export function describeClashes(edited: ProductEditorState, locale: UiLanguageCode): readonly DescribedClash[] {
  const t = productText.createTranslator(locale);
  const tProduct = createTranslator('products', locale);
  const { product, now } = edited;
  const core = product?.draft.fields;
  const begun = core && now.details && seedStructuredDetails(core, product.productId);
  const others = { core, details: product?.structured.payload ?? begun };
  const variants = [...(now.details?.variants ?? []), ...(others.details?.variants ?? [])];

  function nameEntry(entry: unknown): string | undefined {
    if (!isRecord(entry)) return undefined;
    const { title, name, label, caption, altText, variantId } = entry;
    const own = [title, name, label, caption, altText].find(one => typeof one === 'string' && one !== '');
    return typeof own === 'string' ? own : variants.find(({ id }) => id === variantId)?.title;
  }
  function label({ path: [part, field = '', ...rest] }: Clash): string {
    if (part === 'core') return t(coreLabels[field as keyof typeof coreLabels] ?? 'tab.basic');
    const steps = rest.map((_, at) => [part!, field, ...rest.slice(0, at + 1)]);
    const names = steps.map(step => nameEntry(findNamed(now, step) ?? findNamed(others, step)));
    return [t(partLabels[field as keyof typeof partLabels] ?? 'tab.details'), names.findLast(Boolean)]
      .filter(Boolean)
      .join(' · ');
  }
  function write(side: unknown, path: Clash['path'], value: unknown): string {
    const field = path.at(-1);
    if (field === 'priceDisplayMode') {
      const whole = findNamed(side, path.slice(0, -1));
      return explainPrice(path[0] === 'core' ? priceOf(whole as never) : (whole as Price), locale);
    }
    const stock = field === 'availability' && availabilities.find(one => one === value);
    if (stock) return t(`availability.${stock}`);
    const type = field === 'productType' && productTypes.find(one => one === value);
    if (type) return t(`type.${type}`);
    return writeValue(value) || '—';
  }
  function writeValue(value: unknown): string {
    if (typeof value === 'boolean') return tProduct(value ? 'attribute.yes' : 'attribute.no');
    if (typeof value === 'number') return Number.isNaN(value) ? '' : writeNumber(value, locale, 6);
    if (typeof value === 'string') return variants.find(({ id }) => id === value)?.title ?? value;
    if (Array.isArray(value)) return value.map(one => nameEntry(one) ?? writeValue(one)).join(', ');
    return nameEntry(value) ?? '';
  }
  return listClashes(edited).map(clash => ({
    id: clash.path.join('/'),
    label: label(clash),
    own: write(now, clash.path, clash.own),
    current: write(others, clash.path, clash.current),
  }));
}
