import { createStore } from '#core/state/store.ts';
import type { Feature } from '../kernel/feature.ts';
import { provide } from '../kernel/service.ts';
import { friendRequests } from '../navigation/navigationServices.ts';
import { type NotificationItem, notificationCenter } from './notificationCenter.ts';

const ago = (h: number) => new Date(Date.now() - h * 3.6e6).toISOString();
const ctx = (label: string) => ({ kind: 'channel', label });
const items: NotificationItem[] = [
  {
    id: '1',
    category: 'mention',
    title: 'Deniz Akın mentioned you',
    preview:
      'Could you show Mira your notes, @elif.kaya? They are in the long thread that nobody reads, below the picture of the telescope, and I think she would like them.',
    createdAt: ago(0.1),
    actorId: 'd',
    context: ctx('#build-log'),
  },
  {
    id: '2',
    category: 'system',
    preferenceCategory: 'friend_request',
    friendRequestId: 'r',
    title: 'Kasia Nowak',
    preview: 'Sent you a friend request.',
    createdAt: ago(2),
    actorId: 'k',
    context: ctx('Friends'),
  },
  {
    id: '3',
    category: 'reply',
    title: 'Mira Kowalska',
    preview: 'Tung oil, two coats.',
    createdAt: ago(3),
    readAt: ago(2),
    actorId: 'm',
    context: ctx('#materials'),
  },
  {
    id: '4',
    category: 'reaction',
    title: 'Hugo Lambert',
    preview: 'reacted with 👍',
    createdAt: ago(26),
    readAt: ago(2),
    actorId: 'h',
    context: ctx('#materials'),
  },
  {
    id: '5',
    category: 'system',
    title: 'New badge',
    preview: 'You have been here for a year.',
    createdAt: ago(300),
    readAt: ago(2),
    context: ctx('Corvela'),
  },
];
const inbox = createStore<{ items: readonly NotificationItem[]; readFailed: boolean }>({ items, readFailed: false });
const change = (next: (i: readonly NotificationItem[]) => readonly NotificationItem[]) =>
  inbox.update(s => ({ ...s, items: next(s.items) }));
export const feature: Feature = {
  name: 'zz',
  provides: [
    provide(notificationCenter, {
      ...notificationCenter.absent,
      ...inbox,
      markRead: id => change(a => a.map(i => (i.id === id ? { ...i, readAt: ago(0) } : i))),
      markAllRead: () => change(a => a.map(i => ({ ...i, readAt: i.readAt ?? ago(0) }))),
      delete: id => change(a => a.filter(i => i.id !== id)),
    }),
    provide(friendRequests, {
      ...createStore([{ id: 'r', userId: 'k', direction: 'incoming' as const, status: 'pending' as const }]),
      answer: async () => ({ ok: false as const, error: { code: 'X', message: '' } }),
    }),
  ],
};
