import { appConfiguration } from '../config/appConfiguration.ts';
import { inspectPublicIdentifier, normalizePublicIdentifier } from '../identifiers/publicIdentifier.ts';
import type { NotificationSettings } from '../settings/settingsDocument.ts';

export interface ParsedMention {
  kind: 'handle' | 'everyone' | 'here';
  /** As written after the "@". */
  raw: string;
  normalized: string;
  /** Position of the "@". */
  start: number;
  end: number;
}

const mention = /(?<![\p{L}\p{N}_])@([a-z\d][a-z\d._]*)/giu;
/** Not behind a letter, as in an e-mail address, unless it is of a script that has no blanks between words. */
const apart = String.raw`(?<![[\p{L}\p{N}_]--[\p{scx=Hani}\p{scx=Hira}\p{scx=Kana}\p{scx=Thai}\p{scx=Laoo}\p{scx=Khmr}\p{scx=Mymr}]])`;
const typedMention = new RegExp(`${apart}@([a-z\\d._]{1,24})$`, 'iv');
const typedName = new RegExp(`${apart}@([\\p{L}\\p{M}\\p{N}._]{1,24})$`, 'v');
const serviceDomain = appConfiguration.serviceDomain.replaceAll('.', '\\.');
const protectedForms = [
  /```.*?```/gs,
  /`[^`\r\n]*`/g,
  new RegExp(`(https?://|zuvan://|www\\.|\\b${serviceDomain}/)[^\\s<>]+`, 'gi'),
];

/** Finds mentions outside code and links. */
export function parseMentions(body: string | null | undefined): ParsedMention[] {
  const text = body ?? '';
  const isProtected = findProtected(text);
  return [...text.matchAll(mention)].flatMap(({ index: start, 1: word = '' }) => {
    const raw = word.replace(/\.+$/, '');
    const end = start + 1 + raw.length;
    if (isProtected(start, end)) return [];
    const group = normalizePublicIdentifier(raw);
    if (group === 'everyone' || group === 'here') return { kind: group, raw, normalized: group, start, end };
    const { valid, normalized } = inspectPublicIdentifier(raw);
    return valid ? { kind: 'handle', raw, normalized, start, end } : [];
  });
}

export function extractMentionHandles(body: string | null | undefined): string[] {
  const handles = parseMentions(body).filter(({ kind }) => kind === 'handle');
  return [...new Set(handles.map(({ normalized }) => normalized))];
}

/** The mention that is being typed before the caret. */
export const findMentionQuery = (body: string, caret: number) => findTyped(typedMention, body, caret);

/** The same, also where it begins like a name with letters that no handle has: "@Öm". */
export const findNameQuery = (body: string, caret: number) => findTyped(typedName, body, caret);

function findTyped(form: RegExp, body: string, caret: number): { query: string; start: number } | null {
  const text = body.slice(0, caret);
  const match = form.exec(text);
  if (!match || findProtected(text)(match.index, text.length)) return null;
  return { query: match[1] ?? '', start: match.index };
}

/** Puts the chosen handle in place of the word around the caret. */
export function insertMention(body: string, caret: number, handle: string): { body: string; caret: number } | null {
  const typed = findMentionQuery(body, caret);
  if (!typed) return null;
  const rest = body.slice(caret).replace(/^[a-z\d._]*[a-z\d_]/i, '');
  const before = body.slice(0, typed.start);
  // Behind a letter it would call nobody.
  const blank = /[\p{L}\p{N}_]$/u.test(before) ? ' ' : '';
  const inserted = `${blank}@${handle}${/^[\s.,!?;:)}\]]/.test(rest) ? '' : ' '}`;
  return { body: before + inserted + rest, caret: typed.start + inserted.length };
}

/** Whether the caret stands behind an "@" that no letter follows yet. */
export const beginsMention = (body: string, caret: number): boolean =>
  findMentionQuery(`${body.slice(0, caret)}a`, caret + 1)?.start === caret - 1;

/** Like `insertMention`, also where nothing but the "@" or a name in any letters has been typed. */
export function chooseMention(body: string, caret: number, handle: string) {
  const start = beginsMention(body, caret) ? caret - 1 : findNameQuery(body, caret)?.start;
  return start === undefined ? null : insertMention(`${body.slice(0, start)}@a${body.slice(caret)}`, start + 2, handle);
}

/** How often a text calls this member, alone or with everybody. */
export const countMentionsOf = (body: string | null | undefined, member: { username: string }): number =>
  parseMentions(body).filter(
    ({ kind, normalized }) => kind !== 'handle' || normalized === normalizePublicIdentifier(member.username),
  ).length;

/** What was never chosen counts as on. */
export const isMentionNotificationEnabled = ({
  enabled,
  nativeDesktopEnabled,
  mentions,
  mentionInAppDesktop,
  mentionAudience,
}: Partial<NotificationSettings>): boolean =>
  ![enabled, nativeDesktopEnabled, mentions, mentionInAppDesktop].includes(false) && mentionAudience !== 'nobody';

function findProtected(text: string): (start: number, end: number) => boolean {
  const ranges = protectedForms.flatMap(form =>
    [...text.matchAll(form)].map(match => ({ from: match.index, to: match.index + match[0].length })),
  );
  return (start, end) => ranges.some(({ from, to }) => start < to && end > from);
}
