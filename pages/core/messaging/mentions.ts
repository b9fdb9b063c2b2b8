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

/** Finds mentions outside code and links. */
export declare function parseMentions(body: string | null | undefined): ParsedMention[];
export declare function extractMentionHandles(body: string | null | undefined): string[];
/** The mention that is being typed before the caret. */
export declare function findMentionQuery(body: string, caret: number): { query: string; start: number } | null;
export declare function insertMention(
  body: string,
  caret: number,
  handle: string,
): { body: string; caret: number } | null;
export declare function countMentionsOf(body: string | null | undefined, member: { username: string }): number;
export declare function isMentionNotificationEnabled(settings: Partial<NotificationSettings>): boolean;
