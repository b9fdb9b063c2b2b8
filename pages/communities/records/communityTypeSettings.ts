import { cutText } from '#core/values/cutText.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { CommunityKind } from './communityKind.ts';

/* The order of the fields is part of the stored form: a canonical record is compared as JSON text. */

export interface TextCommunitySettings {
  readonly kind: 'text';
  readonly voiceRoomsEnabled: boolean;
  readonly maxMessageLength: number;
  readonly attachmentsEnabled: boolean;
  readonly reactionsEnabled: boolean;
}

export interface RadioCommunitySettings {
  readonly kind: 'radio';
  readonly voiceRoomsEnabled: boolean;
  readonly defaultHostRole: 'host' | 'owner';
  readonly scheduleTimezone: string;
  readonly scheduleVisibility: 'public' | 'members';
  readonly listenerChatEnabled: boolean;
  readonly listenerRules: string;
}

export interface PodcastCommunitySettings {
  readonly kind: 'podcast';
  readonly voiceRoomsEnabled: boolean;
  readonly defaultPublisherRole: 'publisher' | 'owner';
  readonly commentsEnabled: boolean;
  readonly explicitContentDefault: boolean;
  readonly commentRules: string;
}

export type CommunityTypeSettings = TextCommunitySettings | RadioCommunitySettings | PodcastCommunitySettings;

export const defaultTextSettings: TextCommunitySettings = {
  kind: 'text',
  voiceRoomsEnabled: true,
  maxMessageLength: 4_000,
  attachmentsEnabled: true,
  reactionsEnabled: true,
};

const defaults = {
  text: defaultTextSettings,
  radio: {
    kind: 'radio',
    voiceRoomsEnabled: false,
    defaultHostRole: 'host',
    scheduleTimezone: 'UTC',
    scheduleVisibility: 'public',
    listenerChatEnabled: true,
    listenerRules: 'Keep live discussion relevant and respectful.',
  },
  podcast: {
    kind: 'podcast',
    voiceRoomsEnabled: false,
    defaultPublisherRole: 'publisher',
    commentsEnabled: true,
    explicitContentDefault: false,
    commentRules: 'Discuss the episode without harassment or spoilers outside marked threads.',
  },
} as const satisfies Record<CommunityKind, CommunityTypeSettings>;

/** What stations and podcasts ask of those who write there, until their owner has other words. */
export const firstRules = { radio: defaults.radio.listenerRules, podcast: defaults.podcast.commentRules } as const;

export const defaultCommunityTypeSettings = (kind: CommunityKind): CommunityTypeSettings => defaults[kind];

/**
 * What the owner of a station or a podcast asks of those who write there. What each of them begins with is no word of
 * theirs.
 */
export function findOwnRules(settings: CommunityTypeSettings | undefined): string | undefined {
  if (!settings || settings.kind === 'text') return undefined;
  const rules = settings.kind === 'radio' ? settings.listenerRules : settings.commentRules;
  return rules && rules !== firstRules[settings.kind] ? rules : undefined;
}

/** Settings of the kind, whatever is stored: a value that doesn't fit gives way to the default. */
export function normalizeCommunityTypeSettings(kind: CommunityKind, stored: unknown): CommunityTypeSettings {
  if (!isRecord(stored) || stored.kind !== kind) return defaults[kind];
  const flag = (name: string, fallback: boolean) => (typeof stored[name] === 'boolean' ? stored[name] : fallback);
  const choice = <Choice extends string>(name: string, other: Choice, fallback: Choice) =>
    stored[name] === other ? other : fallback;
  const rules = (name: string, fallback: string) =>
    typeof stored[name] === 'string' ? cutText(stored[name].trim(), 500) : fallback;

  if (kind === 'text') {
    const { maxMessageLength: length } = stored;
    const fits = typeof length === 'number' && length >= 250 && length <= 4_000;
    return {
      kind,
      voiceRoomsEnabled: flag('voiceRoomsEnabled', true),
      maxMessageLength: fits ? Math.floor(length) : defaults.text.maxMessageLength,
      attachmentsEnabled: flag('attachmentsEnabled', true),
      reactionsEnabled: flag('reactionsEnabled', true),
    };
  }
  if (kind === 'radio') {
    const timezone = typeof stored.scheduleTimezone === 'string' ? stored.scheduleTimezone.trim() : '';
    return {
      kind,
      voiceRoomsEnabled: flag('voiceRoomsEnabled', false),
      defaultHostRole: choice('defaultHostRole', 'owner', 'host'),
      scheduleTimezone: timezone && timezone.length <= 64 ? timezone : 'UTC',
      scheduleVisibility: choice('scheduleVisibility', 'members', 'public'),
      listenerChatEnabled: flag('listenerChatEnabled', true),
      listenerRules: rules('listenerRules', defaults.radio.listenerRules),
    };
  }
  return {
    kind,
    voiceRoomsEnabled: flag('voiceRoomsEnabled', false),
    defaultPublisherRole: choice('defaultPublisherRole', 'owner', 'publisher'),
    commentsEnabled: flag('commentsEnabled', true),
    explicitContentDefault: flag('explicitContentDefault', false),
    commentRules: rules('commentRules', defaults.podcast.commentRules),
  };
}

/** Whether a value is exactly what the normaliser makes of it, down to the order of its fields. */
export const isCanonicalCommunityTypeSettings = (kind: CommunityKind, value: unknown): boolean =>
  isRecord(value) &&
  value.kind === kind &&
  JSON.stringify(value) === JSON.stringify(normalizeCommunityTypeSettings(kind, value));
