import { expect, onTestFinished, test } from 'vitest';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { describeContent } from '#local/backend/modules/business/products.ts';
import { products } from '#local/backend/world/products.ts';
import { steadyId } from '#local/backend/world/steadyId.ts';
import { formatOfferPrice, writeSource, writeStock } from './describeOffer.ts';
import { resolveProductConfiguration } from './resolveProductConfiguration.ts';
import { choiceOf, resolveVariantSelection, toChoosable } from './variantSelection.ts';

const contentOf = (slug: string) => {
  const { content } = products.find(product => product.slug === slug)!;
  return describeContent({ id: steadyId(`revision ${slug}`), product_id: steadyId(`product ${slug}`), content });
};
const fener = contentOf('fener');
const idOf = (what: string) => steadyId(`fener ${what}`);
const choose = (...values: string[]) =>
  Object.fromEntries(values.map((value, index) => [idOf(['colour', 'cable'][index]!), idOf(value)]));

test.each([
  [choose('ember', 'dimmer'), 'ready'],
  [choose('ember'), 'incomplete'],
  [choose('ink', 'dimmer'), 'unavailable'],
])('finds the variant of a choice: %j is %s', (choice, state) =>
  expect(resolveVariantSelection(toChoosable(fener), choice).state).toBe(state),
);

test('offers variants without options as versions, and a product without variants as it is', () => {
  const cable = toChoosable(contentOf('cable'));
  const [, longer] = cable.variants;
  expect(resolveVariantSelection(cable, {}).state).toBe('incomplete');
  expect(resolveVariantSelection(cable, choiceOf(cable, longer!.id))).toEqual({ state: 'ready', variant: longer });
  expect(resolveVariantSelection(toChoosable(contentOf('lamp-clinic')), {})).toEqual({ state: 'ready', variant: null });
});

test('never guesses between two variants that are alike', () => {
  const twins = { ...fener, variants: [...fener.variants, { ...fener.variants[0]!, id: steadyId('twin') }] };
  expect(resolveVariantSelection(toChoosable(twins), choose('ember', 'plug')).state).toBe('unavailable');
});

test('takes the offer of the country before that for everybody, and asks for the country where there is no other', () => {
  const [offer] = fener.offers;
  const abroad = { ...offer!, id: steadyId('abroad'), countryCode: 'DE', currency: 'EUR', amountMinor: 4_900 };
  const both = { ...fener, offers: [...fener.offers, abroad] };
  const variantId = offer!.variantId;
  expect(resolveProductConfiguration(both, variantId, 'DE')?.offer?.currency).toBe('EUR');
  expect(resolveProductConfiguration(both, variantId, 'FR')?.offer?.currency).toBe('TRY');
  const only = { ...fener, offers: [abroad] };
  expect(resolveProductConfiguration(only, variantId, null)).toMatchObject({
    offer: null,
    offerState: 'country_required',
  });
  expect(resolveProductConfiguration(only, variantId, 'FR')).toMatchObject({ offer: null, offerState: 'missing' });
  expect(resolveProductConfiguration(fener, steadyId('unknown'), null)).toBeNull();
});

test('shows the chosen variant in its own pictures', () => {
  const { media } = resolveProductConfiguration(fener, idOf('petrol dimmer'), null)!;
  expect(media.map(({ id }) => id)).toEqual(['alone', 'desk', 'joint'].map(view => idOf(`petrol ${view}`)));
});

const price = {
  priceDisplayMode: 'fixed_price',
  amountMinor: 1250,
  maximumAmountMinor: null,
  currency: 'USD',
} as const;

test.each([
  [price, '$12.50'],
  [{ ...price, currency: 'JPY' }, '¥1,250'],
  [{ ...price, currency: 'TRY', amountMinor: 129_000 }, '₺1,290'],
  [{ ...price, priceDisplayMode: 'starting_from' as const }, 'From $12.50'],
  [{ ...price, priceDisplayMode: 'price_range' as const }, undefined],
  [{ ...price, priceDisplayMode: 'price_range' as const, maximumAmountMinor: 2000 }, '$12.50 – $20'],
  [{ ...price, priceDisplayMode: 'free' as const, amountMinor: 0 }, 'Free'],
  [{ ...price, amountMinor: null }, undefined],
  [{ ...price, priceDisplayMode: 'not_displayed' as const }, undefined],
])('writes what something costs: %j', (given, words) => expect(formatOfferPrice(given, 'en')).toBe(words));

test('says nothing of a stock word that it does not know', () => {
  expect(writeStock({ availability: 'limited', availabilityText: 'Two left' }, 'en')).toBe(
    'Only a few left · Two left',
  );
  expect(writeStock({ availability: 'in_orbit', availabilityText: null }, 'en')).toBe('');
});

test('says when a price was seen, by the clock of whoever reads it, or that nobody knows', () => {
  const clock = { language: 'en', dateStyle: 'system' } as const;
  dateTimeService.configure({ ...clock, timeFormat: '24h' });
  onTestFinished(() => dateTimeService.configure({ ...clock, timeFormat: 'system' }));
  const observedAt = '2026-03-04T20:30:00';
  expect(writeSource({ source: { kind: 'official_page', observedAt } }, 'en')).toMatch(/^Seen on .* 20:30$/);
  expect(writeSource({ source: { kind: 'official_page', observedAt: null } }, 'en')).toMatch(/^Nobody knows/);
});
