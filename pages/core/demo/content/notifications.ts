import type { DemoNotification } from '../demoData.ts';
import { demoPeople } from '../mockMembers.ts';
import { timeFromNow } from './timeFromNow.ts';

const { ines, tom } = demoPeople;
const garden = { communityId: 'demo-rooftop', label: 'Rooftop Gardeners' };

export const demoNotifications: readonly DemoNotification[] = [
  {
    id: 'demo-notification-mention',
    category: 'mention',
    title: tom.displayName,
    preview: 'I have far too many sunflower seeds. @robin.vale, you said the east wall was empty?',
    createdAt: timeFromNow(-45),
    actorId: tom.userId,
    context: { ...garden, kind: 'channel', channelId: 'demo-rooftop-seed-swap', messageId: 'demo-rooftop-message-5' },
  },
  {
    id: 'demo-notification-friend',
    category: 'system',
    preferenceCategory: 'friend_acceptance',
    title: ines.displayName,
    preview: '',
    localCopy: { kind: 'friend', event: 'accepted', actor: ines.displayName },
    createdAt: timeFromNow(-300),
    readAt: timeFromNow(-290),
    actorId: ines.userId,
    context: { kind: 'user', userId: ines.userId, label: ines.displayName },
  },
];
