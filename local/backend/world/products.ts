/*
 * Describes the workshop of the demo world and the seven products it offers, in the shape the
 * product module stores. Small helpers fill in what most products share, so a plan states only
 * what is its own. The desk lamp is put together from a few tables of colours, cables and views,
 * while the others go through plainProduct. Variants, offers, pictures and details refer to each
 * other by id, and these ids are worked out from words with steadyId, so both ends of a reference
 * must spell the same words.
 */
import type { ProductContent } from '../modules/business/products.ts';
import { steadyId } from './steadyId.ts';

/** A drawn lamp in a colour, or one of `pictures/photos`. */
export type PicturePlan =
  { readonly lamp: LampColor; readonly view: 'alone' | 'desk' | 'joint' } | { readonly photo: string };

/**
 * The first colour of each pair is also the swatch in the lamp's colour option. The keys go into
 * ids and picture plans, so a renamed key gives new ids to everything made from it.
 */
export const lampColors = {
  ember: ['#e9733a', '#f3e5d6'],
  petrol: ['#1f7a75', '#dcebe8'],
  ink: ['#24343d', '#dfe5ec'],
} as const;
type LampColor = keyof typeof lampColors;

type Offer = ProductContent['offers'][number];
/**
 * A name, a short description and a type are the least a product must say; writeProduct supplies
 * the rest.
 */
type Written = Pick<ProductContent, 'name' | 'shortDescription' | 'productType'> & Partial<ProductContent>;

/**
 * A product together with what lies outside its content: its slug, its category, its age and the
 * plans for its pictures.
 */
export interface ProductPlan {
  readonly slug: string;
  readonly category: string;
  /**
   * Counted back from the day the world is made, unlike the fixed published_at of the workshop.
   */
  readonly daysAgo: number;
  /** By the id that the content calls it. */
  readonly pictures: Readonly<Record<string, PicturePlan>>;
  /**
   * Each id in its media needs an entry of the same id in pictures, or there is no plan for what
   * that picture shows.
   */
  readonly content: ProductContent;
}

/**
 * Used for the website, for the links of the offers and for their domain, which therefore agree.
 */
const shop = 'atolye-isik.example';

/**
 * The business itself. Its id comes from the words “business atolye-isik”, so other builders can
 * work it out again from the same words.
 */
export const workshop = {
  organization_id: steadyId('business atolye-isik'),
  slug: 'atolye-isik',
  display_name: 'Atölye Işık',
  industry: 'Lamps and light',
  headquarters_country: 'TR',
  founded_year: 2014,
  website_url: `https://${shop}/`,
  bio: 'Lamps that can be mended, from a workshop behind the ferry pier.',
  description:
    'Four people, two dogs and a lathe from 1961. We make lamps from steel, ash and brass, and we mend whatever lamp you bring, also those that we didn’t make.',
  is_verified: true,
  public_status: 'published' as const,
  published_at: '2026-03-02T09:00:00.000Z',
};

/**
 * Makes an offer in lira from a key and whatever differs from the usual. The first word of the key
 * is the path of the link, so “fener ember plug” leads to the page of fener, and both cables share
 * one page. The fields given are spread last and win over the defaults. The time of observation is
 * worked out when the offer is made, five days before that moment.
 */
const offer = (key: string, given: Partial<Offer>): Offer => ({
  id: steadyId(`offer ${key}`),
  variantId: null,
  countryCode: null,
  priceDisplayMode: 'fixed_price',
  amountMinor: null,
  maximumAmountMinor: null,
  currency: 'TRY',
  availability: 'available',
  availabilityText: null,
  source: { kind: 'seller_manual', observedAt: new Date(Date.now() - 5 * 86_400_000).toISOString() },
  destination: { url: `https://${shop}/${key.split(' ')[0]}`, domain: shop, domainRevision: '3' },
  ...given,
});

/**
 * Completes a product with empty lists and nulls. The written fields come last and replace a
 * default as a whole; lists are not merged. Each call makes new lists, so two products don't share
 * one.
 */
export const writeProduct = (written: Written): ProductContent => ({
  description: '',
  options: [],
  variants: [],
  defaultVariantId: null,
  offers: [],
  media: [],
  hotspots: [],
  highlights: [],
  specGroups: [],
  dimensions: [],
  packageContents: [],
  conditions: [],
  ...written,
});

/**
 * The picture at position 0 becomes the primary one, so a product should have just one at that
 * place. Left without variants, it isn't tied to any of them. The size is the one the demo world
 * paints its photos in.
 */
const picture = (
  id: string,
  position: number,
  altText: string,
  variantIds: readonly string[] = [],
): ProductContent['media'][number] => ({
  id,
  position,
  isPrimary: position === 0,
  caption: null,
  altText,
  width: 1200,
  height: 800,
  variantIds,
});

/**
 * The order counts: it gives the colours their positions in the option, and it puts the pictures
 * of ember first. The primary picture thus shows the same colour as the default variant.
 */
const colors: readonly [LampColor, string][] = [
  ['ember', 'Ember'],
  ['petrol', 'Petrol'],
  ['ink', 'Ink'],
];
/**
 * The keys go into the ids of variants and offers, the labels into what people read. A variant's
 * title takes the label in small letters, as in “Ember, plain switch”.
 */
const cables = { plug: 'Plain switch', dimmer: 'Dimmer' };

/** Not every colour is made with both cables, and one of them is sold out. */
const lamps = [
  ['ember', 'plug', 129_000, 'available'],
  ['ember', 'dimmer', 149_000, 'available'],
  ['petrol', 'plug', 129_000, 'limited'],
  ['petrol', 'dimmer', 149_000, 'out_of_stock'],
  ['ink', 'plug', 135_000, 'preorder'],
] as const;

/**
 * Gives every part of the desk lamp its id. Equal words give equal ids, which is how a hotspot
 * finds its picture, but also why two different parts must not be given the same words.
 */
const lampId = (what: string) => steadyId(`fener ${what}`);
/**
 * These sentences become the alternative text of the pictures. They don't name the colour, so the
 * three colours share them.
 */
const viewsOf = {
  alone: 'The lamp by itself',
  desk: 'The lamp on a desk at night',
  joint: 'The brass joint, close by',
};
/**
 * Three colours with three views each make nine pictures, all views of one colour before the next.
 * Both the media of the lamp and the picture plans are made from this list, so their ids match.
 */
const lampPictures = colors.flatMap(([lamp]) =>
  (['alone', 'desk', 'joint'] as const).map(view => ({ id: lampId(`${lamp} ${view}`), lamp, view })),
);

/**
 * Brings the tables together. A variant names its offer as “offer fener ember plug”, and offer
 * makes that very id from the key “fener ember plug”; change one wording and the link is lost.
 * Prices are in hundredths of a lira, so 129,000 is 1,290 lira. Five of the six possible pairs
 * exist, as ink has no dimmer. Each picture lists the variants of its colour, and each hotspot
 * leads from the view of the whole lamp to the close view of the joint. The highlight about warm
 * light points to the kelvin attribute further down.
 */
const fener = writeProduct({
  name: 'Desk lamp “Fener”',
  shortDescription: 'A dome of steel on an arm of ash. It nods, and it stays where you leave it.',
  description:
    'We fold the shade by hand and turn the arm from ash that grew an hour from here. Every screw can be opened with a coin, so whatever wears out can be replaced. If it ever squeaks, bring it by.',
  productType: 'physical_product',
  options: [
    {
      id: lampId('colour'),
      name: 'Colour',
      position: 0,
      values: colors.map(([key, label], position) => ({
        id: lampId(key),
        label,
        position,
        swatchHex: lampColors[key][0],
      })),
    },
    {
      id: lampId('cable'),
      name: 'Cable',
      position: 1,
      values: Object.entries(cables).map(([key, label], position) => ({
        id: lampId(key),
        label,
        position,
        swatchHex: null,
      })),
    },
  ],
  variants: lamps.map(([color, cable]) => ({
    id: lampId(`${color} ${cable}`),
    title: `${colors.find(([key]) => key === color)![1]}, ${cables[cable].toLowerCase()}`,
    optionValueIds: [lampId(color), lampId(cable)],
    offerId: steadyId(`offer fener ${color} ${cable}`),
  })),
  defaultVariantId: lampId('ember plug'),
  offers: lamps.map(([color, cable, amountMinor, availability]) =>
    offer(`fener ${color} ${cable}`, {
      variantId: lampId(`${color} ${cable}`),
      amountMinor,
      availability,
      availabilityText: availability === 'preorder' ? 'Leaves the workshop in three weeks' : null,
    }),
  ),
  media: lampPictures.map(({ id, lamp, view }, position) =>
    picture(
      id,
      position,
      viewsOf[view],
      lamps.filter(([color]) => color === lamp).map(([color, cable]) => lampId(`${color} ${cable}`)),
    ),
  ),
  hotspots: colors.map(([lamp]) => ({
    id: lampId(`joint of ${lamp}`),
    mediaId: lampId(`${lamp} alone`),
    x: 0.649,
    y: 0.24,
    title: 'The joint',
    description: 'Solid brass. Tighten it with a coin when it gets loose.',
    detailMediaId: lampId(`${lamp} joint`),
  })),
  highlights: [
    {
      id: lampId('repair'),
      title: 'Made to be repaired',
      iconKey: 'support',
      attributeId: null,
      description: 'Every part can be had by itself, also in ten years.',
    },
    {
      id: lampId('light'),
      title: 'Warm light',
      iconKey: null,
      attributeId: lampId('kelvin'),
      description: 'Like a candle that can read.',
    },
    {
      id: lampId('promise'),
      title: 'Five years',
      iconKey: 'warranty',
      attributeId: null,
      description: 'If it breaks in that time, we mend it.',
    },
  ],
  specGroups: [
    {
      id: lampId('light group'),
      title: 'Light',
      position: 0,
      attributes: [
        { id: lampId('kelvin'), label: 'Colour', kind: 'number', state: 'provided', value: 2700, unit: 'K' },
        {
          id: lampId('lumen'),
          label: 'Brightness',
          kind: 'range',
          state: 'provided',
          value: { min: 40, max: 470 },
          unit: 'lm',
        },
        {
          id: lampId('bulb'),
          label: 'Bulb can be changed',
          kind: 'boolean',
          state: 'provided',
          value: true,
          unit: null,
        },
      ],
    },
    {
      id: lampId('body group'),
      title: 'Material',
      position: 1,
      attributes: [
        {
          id: lampId('material'),
          label: 'Made of',
          kind: 'list',
          state: 'provided',
          unit: null,
          value: ['Steel', 'Ash', 'Brass'],
        },
        { id: lampId('origin'), label: 'Made in', kind: 'text', state: 'provided', value: 'İzmir', unit: null },
      ],
    },
  ],
  dimensions: [{ variantId: null, mediaId: null, widthMm: 310, heightMm: 420, depthMm: 180, weightGrams: 1850 }],
  packageContents: [
    {
      id: lampId('in the box'),
      mediaId: null,
      name: 'Lamp with two metres of cable',
      included: true,
      quantity: 1,
      unit: null,
      description: '',
      variantIds: [],
    },
    {
      id: lampId('the bulb'),
      mediaId: null,
      name: 'Bulb, E27',
      included: false,
      quantity: 1,
      unit: null,
      description: 'Any bulb up to 8 watts fits.',
      variantIds: [],
    },
  ],
  conditions: [
    {
      id: lampId('shipping'),
      kind: 'shipping',
      title: 'Shipping',
      publicUrl: null,
      variantIds: [],
      text: 'Two to four days, in a box without plastic.',
      countryCode: null,
    },
    {
      id: lampId('returns'),
      kind: 'returns',
      title: 'Returns',
      variantIds: [],
      countryCode: null,
      text: 'Thirty days, also when it has been switched on.',
      publicUrl: `https://${shop}/returns`,
    },
    {
      id: lampId('warranty'),
      kind: 'warranty',
      title: 'Warranty',
      publicUrl: null,
      variantIds: [],
      text: 'Five years on everything but the bulb.',
      countryCode: null,
    },
  ],
});

/** Something with one picture, one price and few words. */
function plainProduct(
  slug: string,
  photo: string,
  category: string,
  daysAgo: number,
  price: Partial<Offer>,
  written: Written,
): ProductPlan {
  // Used twice below, for the picture in the media and for the plan of what it shows.
  const id = steadyId(`picture ${slug}`);
  // The written fields come last, so a product that brings its own offers replaces the one made
  // from the price. The cloth cable does this and passes an empty price, which then appears
  // nowhere.
  const content = writeProduct({
    offers: [offer(slug, price)],
    media: [picture(id, 0, written.name)],
    ...written,
  });
  // The photo is filed under the id of the single picture, the same one the media list holds.
  return { slug, category, daysAgo, pictures: { [id]: { photo } }, content };
}

/**
 * The offers of the cable are made further down from the index plus 2, so the lengths have to be
 * consecutive and start at 2 for the ids to meet. Index 0 is two metres for 180 lira, index 1 is
 * three metres for 225. There are no option values, since this product has no options to choose
 * from, only variants.
 */
const spareCable = (['2', '3'] as const).map(metres => ({
  id: steadyId(`cable ${metres}`),
  title: `${metres} metres`,
  optionValueIds: [],
  offerId: steadyId(`offer cable ${metres}`),
}));

/** What the workshop of the demo world offers. */
export const products: readonly ProductPlan[] = [
  {
    slug: 'fener',
    category: 'Lamps',
    daysAgo: 3,
    content: fener,
    pictures: Object.fromEntries(lampPictures.map(({ id, lamp, view }) => [id, { lamp, view }])),
  },
  plainProduct(
    'lamp-course',
    'workbench',
    'Courses',
    9,
    {
      priceDisplayMode: 'starting_from',
      amountMinor: 95_000,
      availability: 'limited',
      availabilityText: 'Four places left',
    },
    {
      name: 'Build your own lamp',
      productType: 'course',
      shortDescription: 'A Saturday, six people, and everybody goes home with light.',
      description: 'You bend, drill and wire it yourself. We bring the tools, the tea and a first-aid kit.',
    },
  ),
  plainProduct(
    'cable',
    'quay',
    'Spare parts',
    20,
    {},
    {
      name: 'Cloth cable',
      productType: 'physical_product',
      variants: spareCable,
      shortDescription: 'For a lamp that has moved further from the wall.',
      defaultVariantId: spareCable[0]!.id,
      offers: spareCable.map(({ id: variantId }, index) =>
        offer(`cable ${index + 2}`, { variantId, amountMinor: 18_000 + index * 4_500 }),
      ),
    },
  ),
  plainProduct(
    'old-lamps',
    'vinyl',
    'Courses',
    31,
    { priceDisplayMode: 'free' },
    {
      name: 'How to save an old lamp',
      productType: 'digital_product',
      shortDescription: 'Twelve pages with drawings, to print and to hang above the bench.',
    },
  ),
  plainProduct(
    'lamp-clinic',
    'toaster',
    'Repairs',
    40,
    { priceDisplayMode: 'contact_for_price' },
    {
      name: 'Lamp clinic',
      productType: 'service',
      shortDescription: 'Bring it in. We look at it together, and then we say what it would cost.',
    },
  ),
  plainProduct(
    'harbour-light',
    'harbour',
    'Lamps',
    55,
    { priceDisplayMode: 'price_range', amountMinor: 210_000, maximumAmountMinor: 340_000, availability: 'coming_soon' },
    {
      name: 'Wall light “Liman”',
      productType: 'physical_product',
      shortDescription: 'For hallways that are longer than they need to be.',
    },
  ),
  plainProduct(
    'night-walk',
    'skyline',
    'Courses',
    70,
    { amountMinor: 25_000, availability: 'discontinued' },
    {
      name: 'A walk along old street lights',
      productType: 'event',
      shortDescription: 'Two hours, eleven lamps, one of them still burns gas.',
    },
  ),
];
