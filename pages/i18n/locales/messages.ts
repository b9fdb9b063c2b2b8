import type { MessageArguments, MessageParams } from '../catalogues/catalogue.ts';
import type { Namespace } from '../catalogues/namespaces.ts';
import { accessibility } from './en/accessibility.ts';
import { admin } from './en/admin.ts';
import { auth } from './en/auth.ts';
import { common } from './en/common.ts';
import { community } from './en/community.ts';
import { errors } from './en/errors.ts';
import { events } from './en/events.ts';
import { feed } from './en/feed.ts';
import { firstLaunch } from './en/firstLaunch.ts';
import { gifts } from './en/gifts.ts';
import { legal } from './en/legal.ts';
import { live } from './en/live.ts';
import { messaging } from './en/messaging.ts';
import { monetization } from './en/monetization.ts';
import { navigation } from './en/navigation.ts';
import { notifications } from './en/notifications.ts';
import { profile } from './en/profile.ts';
import { settings } from './en/settings.ts';
import { voice } from './en/voice.ts';
import { zerrik } from './en/zerrik.ts';

/** The built-in texts, and the model of every other language. */
export const english = {
  common,
  auth,
  navigation,
  feed,
  messaging,
  community,
  voice,
  live,
  events,
  profile,
  settings,
  notifications,
  errors,
  accessibility,
  firstLaunch,
  legal,
  admin,
  zerrik,
  monetization,
  gifts,
} satisfies Record<Namespace, object>;

type Messages = typeof english;

export type MessageKey<N extends Namespace> = keyof Messages[N] & string;

/**
 * Answers a text of one namespace. A misspelt key is inferred as the union of all keys; the arguments are then left
 * unchecked, so that the compiler names the key.
 */
export type Translator<N extends Namespace> = <Key extends MessageKey<N>>(
  key: Key,
  ...params: [MessageKey<N>] extends [Key] ? [params?: MessageParams] : MessageArguments<Messages[N][Key]>
) => string;

/** For keys made of what a server answered: tells whether there is a text for them. */
export const isMessageKey = <N extends Namespace>(namespace: N, key: string): key is MessageKey<N> =>
  Object.hasOwn(english[namespace], key);
