import { fail } from '../../core/schema.ts';
import type { Economics } from './programApplications.ts';

const authority = {
  id: 'c0000000-0000-4000-8000-000000000001',
  version: '1',
  companyLabel: 'Corvela',
  synthetic: true,
  validUntil: '2099-12-31T00:00:00Z',
};
/** For whom somebody may sign. */
export const authorities = [authority];

const template = {
  version: '1',
  locale: 'en',
  synthetic: true,
  compatibleAuthorityIds: [authority.id],
  allowedUiLocales: ['en', 'tr', 'de', 'fr', 'es', 'it', 'pt', 'ru', 'ar', 'ja'],
};
const clauses = [
  'Whoever sees the result is told that Corvela pays for it.',
  'Either side may end this agreement with a notice of 14 days. What has been done by then is paid.',
];
export const templates = [
  { ...template, id: 'c0000000-0000-4000-8000-000000000011', label: 'Collaboration', clauses },
  {
    ...template,
    id: 'c0000000-0000-4000-8000-000000000012',
    label: 'Exclusive collaboration',
    allowedUiLocales: ['en', 'tr'],
    clauses: [...clauses, 'Until it ends, the partner does the same for nobody else.'],
  },
];
type Template = (typeof templates)[number];

export const findTemplate = (id: string): Template =>
  templates.find(known => known.id === id) ?? fail('CONTRACT_DRAFT_UNAVAILABLE', 'PT409');

const writeDay = (moment: string) => new Date(moment).toLocaleDateString('en', { dateStyle: 'long', timeZone: 'UTC' });

export function writeAgreement(
  { label, clauses: fixed }: Template,
  partner: string,
  { price, scope, unit, quantity, servicePeriod: { startAt, endAt }, pricingDescription }: Economics,
): string {
  const amount = (price.amountMinor / 100).toLocaleString('en', { style: 'currency', currency: price.currency });
  const paragraphs = [
    `${partner} does this for Corvela: ${scope} (${unit}: ${quantity}).`,
    `It is done between ${writeDay(startAt)} and ${writeDay(endAt)}.`,
    `Corvela pays ${amount}. ${pricingDescription}`,
    ...fixed,
  ];
  const numbered = paragraphs.map((paragraph, index) => `${index + 1}. ${paragraph}`);
  return `${[`${label} between Corvela and ${partner}`, ...numbered].join('\n\n')}\n`;
}
