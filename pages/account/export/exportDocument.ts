import { legalConfig } from '#core/config/legalConfig.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isTime } from '#core/values/isTime.ts';
import { keysOf } from '#core/values/keysOf.ts';
import { exportedLists, exportedRecords, mailCategories } from './exportedFields.ts';

type Fields = Readonly<Record<string, unknown>>;
type ListName = keyof typeof exportedLists;

export interface DataExportDocument extends Fields {
  readonly exportId: string;
  readonly requestedAt: string;
  readonly expiresAt: string | null;
  readonly profile: Fields | null;
  readonly truncated: Readonly<Record<ListName, boolean>>;
}

const MAX_EXPORT_ROWS = 5_000;
const longestText = 1_000;
const longestEventText = 500;
const listNames = keysOf(exportedLists);

/** What stays with the service whatever happens, named in each export. */
const excluded = [
  'password hashes',
  'session tokens',
  'auth and refresh tokens',
  'cookies',
  'authorization headers',
  'service keys',
  'LiveKit credentials',
  'signing keys',
  'raw storage paths',
  'raw IP addresses',
  'operational and security audit logs',
  "other users' private data",
];

/**
 * Takes from the backend's answer only what an export may hold. Null if anything about it is wrong: half of somebody's
 * data would look like all of it.
 */
export function validateDataExportDocument(reply: unknown): DataExportDocument | null {
  if (!isRecord(reply) || reply.schemaVersion !== 1) return null;
  const { exportId, requestedAt, generatedAt, expiresAt, truncated } = reply;
  if (typeof exportId !== 'string' || !/^[\w-]{1,128}$/.test(exportId)) return null;
  if (!isTime(requestedAt) || !isTime(generatedAt) || !(expiresAt === null || isTime(expiresAt))) return null;
  if (!isRecord(truncated) || !listNames.every(name => typeof truncated[name] === 'boolean')) return null;

  const lists = listNames.map(name => [name, readList(reply[name], name)] as const);
  if (lists.some(([, rows]) => !rows)) return null;
  const { emailPreferences, marketingPreferences } = reply;
  if (![emailPreferences, marketingPreferences].every(one => one === null || isRecord(one))) return null;

  const { emailPreferenceEvents, marketingPreferenceEvents, ...written } = Object.fromEntries(lists);
  return {
    schemaVersion: 1,
    exportId,
    requestedAt,
    generatedAt,
    expiresAt,
    profile: pick(reply.profile, exportedRecords.profile),
    ...written,
    emailPreferences: pick(emailPreferences, exportedRecords.emailPreferences),
    emailPreferenceEvents,
    marketingPreferences: pick(marketingPreferences, exportedRecords.marketingPreferences),
    marketingPreferenceEvents,
    truncated: Object.fromEntries(listNames.map(name => [name, truncated[name] === true])) as Record<ListName, boolean>,
    excluded,
    note: `Bounded self-only export independent of service admission; additional data access or truncated sections: ${legalConfig.contactEmail}. Local desktop settings were merged in memory.`,
  };
}

/** How this device shows the application, which the backend doesn't know. */
export function snapshotLocalDesktopSettings(): Fields {
  const { schemaVersion, theme, appearanceSettings, accessibilitySettings } = settingsService.getSettings();
  const { themeMode, language, languageMode, density, dateStyle, timeFormat, homeSummaryVisible } = appearanceSettings;
  const { highContrast, reducedMotion, textSize, interfaceScale, focusRingStrong } = accessibilitySettings;
  return {
    schemaVersion,
    theme,
    appearanceSettings: {
      themeMode,
      language,
      languageMode,
      density,
      dateStyle,
      timeFormat,
      homeSummaryVisible: homeSummaryVisible !== false,
    },
    accessibilitySettings: { highContrast, reducedMotion, textSize, interfaceScale, focusRingStrong },
  };
}

function readList(rows: unknown, name: ListName): Fields[] | undefined {
  const longest = name === 'marketingPreferenceEvents' ? 1_000 : MAX_EXPORT_ROWS;
  if (!Array.isArray(rows) || rows.length > longest || !rows.every(isRecord)) return undefined;
  return rows.map(row => (name === 'emailPreferenceEvents' ? readMailEvent(row) : pick(row, exportedLists[name])!));
}

/** Names all of its fields, so that a choice without a source shows as one. */
function readMailEvent(row: Fields): Fields {
  const texts = exportedLists.emailPreferenceEvents.map(field => {
    const value = row[field];
    return [field, typeof value === 'string' ? clean(value, longestEventText) : null];
  });
  return { ...Object.fromEntries(texts), changes: readMailChanges(row.changes) };
}

const readMailChanges = (changes: unknown): Fields =>
  Object.fromEntries(
    Object.entries(isRecord(changes) ? changes : {}).filter(
      ([category, value]) => mailCategories.includes(category) && typeof value === 'boolean',
    ),
  );

/** What people wrote themselves is kept whole; other texts are cleaned and cut. */
function pick(record: unknown, fields: readonly string[]): Fields | null {
  if (!isRecord(record)) return null;
  const known = fields.flatMap(field => {
    const value = record[field];
    if (typeof value === 'string') return [[field, field === 'body' ? value : clean(value)]];
    return value === null || ['boolean', 'number'].includes(typeof value) ? [[field, value]] : [];
  });
  return Object.fromEntries(known);
}

const clean = (text: string, longest = longestText) =>
  text
    .replaceAll(/\p{Cc}/gu, ' ')
    .trim()
    .slice(0, longest) || null;
