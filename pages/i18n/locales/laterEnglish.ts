import type { Namespace } from '../catalogues/namespaces.ts';
import { accessibility } from './en/accessibility.ts';
import { admin } from './en/admin.ts';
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
import { english } from './messages.ts';

/** What nobody reads before the workspace. Imported for its effect by all that may say it. */
export const laterEnglish = {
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
} satisfies Partial<Record<Namespace, object>>;

for (const [namespace, texts] of Object.entries(laterEnglish)) Object.assign(english[namespace as Namespace], texts);
