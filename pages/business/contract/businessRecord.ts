import {
  type Field,
  flag,
  id,
  label,
  optional,
  type RecordOf,
  record,
  text,
  wholeNumber,
} from '#core/values/replyFields.ts';

/** Businesses write it themselves: an address that nobody could open counts as none. */
const website: Field<string | null> = value =>
  typeof value === 'string' && URL.parse(value)?.protocol === 'https:' ? value : null;

const fields = {
  organizationId: id,
  slug: label(128),
  displayName: label(240),
  /** The service knows who is behind it. That says nothing about what they sell. */
  verifiedBusiness: flag,
  industry: optional(text(240)),
  bio: optional(text(2_000)),
  description: optional(text(20_000)),
  /** Mostly two capital letters. */
  headquartersCountry: optional(text(120)),
  foundedYear: optional(wholeNumber(1, 9_999)),
  websiteUrl: website,
};

/** A business as everybody sees it, wherever a reply describes one. */
export type BusinessRecord = RecordOf<typeof fields>;
export const businessRecord = record(fields);
