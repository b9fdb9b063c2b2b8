import type { UiLanguageCode } from '#contract/languages.ts';
import type { Translator } from '#i18n/locales/messages.ts';
import type { FeatureSet } from '#shell/kernel/featureSet.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { type Addition, add, slot } from '#shell/kernel/slot.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import type { NotificationItem } from './notificationItem.ts';
import type { NotificationRecord } from './notificationRecord.ts';

/**
 * What notices of each kind know of what happened. Whoever brings a kind says it in their own file:
 * `declare module '#notifications/inbox/noticeKinds.ts' { interface NoticeFacts { follow: { readonly actor: string } } }`
 */
export interface NoticeFacts {}

type NoticeName = keyof NoticeFacts;

type CopyOf<Name extends NoticeName> = { readonly kind: Name } & NoticeFacts[Name];

/** What a notification says, where the page has the words for it in every language. */
export type LocalNotificationCopy = { [Name in NoticeName]: CopyOf<Name> }[NoticeName];

/** What is left out is said with the texts that the backend wrote. */
interface NoticeWords {
  readonly title?: string;
  readonly preview?: string;
  /** Where it comes from. */
  readonly context?: string;
  /** Outside the window, where it differs from the preview. */
  readonly desktopBody?: string;
}

/** What the inbox goes by, beside the words. */
type NoticeMarks = Pick<NotificationItem, 'preferenceCategory' | 'rewardGrantId' | 'friendRequestId'> &
  Pick<NotificationItem['context'], 'deepLink'>;

interface NoticeKind<Name extends NoticeName> {
  /** How `source_event_id` begins. Nothing where only the page itself tells of it. */
  readonly begins: readonly string[];
  /** `event` is what stands between that and the next colon. Undefined for what can't be read: its stored texts count. */
  read?(row: NotificationRecord, event: string): NoticeFacts[Name] | undefined;
  say(copy: CopyOf<Name>, t: Translator<'notifications'>, locale: UiLanguageCode): NoticeWords;
  mark?(copy: CopyOf<Name>, row: NotificationRecord): NoticeMarks;
  /** Leads to its subject and answers whether people got there. Undefined where the link of the notice leads there. */
  follow?(shell: Shell, copy: CopyOf<Name>, item: NotificationItem): boolean | Promise<boolean> | undefined;
  readonly icon?: IconName;
  /** Among the notices of the system: whoever did it is shown beside it. */
  isFromSomebody?(copy: CopyOf<Name>): boolean;
}

interface KnownKind extends NoticeKind<NoticeName> {
  readonly name: NoticeName;
}

export const noticeKinds = slot<KnownKind>('noticeKinds');

/** For whoever knows what happened: reads notices of this kind, says them and leads to their subject. */
export const noticeKind = <Name extends NoticeName>(name: Name, kind: NoticeKind<Name>): Addition =>
  add(noticeKinds, 0, { ...(kind as unknown as NoticeKind<NoticeName>), name });

export type NoticeFeatures = Pick<FeatureSet, 'entriesOf'>;

export const kindOf = (features: NoticeFeatures, copy: LocalNotificationCopy | undefined): KnownKind | undefined =>
  copy && features.entriesOf(noticeKinds).find(({ name }) => name === copy.kind);

/** What a row tells of, if somebody here knows. */
export function readNotice(
  features: NoticeFeatures,
  row: NotificationRecord,
): { readonly localCopy: LocalNotificationCopy; readonly marks: NoticeMarks } | undefined {
  const source = row.source_event_id ?? '';
  for (const kind of features.entriesOf(noticeKinds)) {
    const beginning = kind.begins.find(text => source.startsWith(text));
    if (beginning === undefined) continue;
    const [event = ''] = source.slice(beginning.length).split(':');
    const facts = kind.read?.(row, event);
    if (!facts) return undefined;
    const localCopy = { ...facts, kind: kind.name } as LocalNotificationCopy;
    return { localCopy, marks: kind.mark?.(localCopy, row) ?? {} };
  }
  return undefined;
}
