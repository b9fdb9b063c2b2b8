import type { Services } from '../../core/module.ts';
import { notifications } from '../../modules/notifications/notifications.ts';
import { friend_requests, send_friend_request } from '../../modules/people/friends.ts';
import { friendshipOf, friendships } from '../../modules/people/relations.ts';
import { idOf, type PersonName } from '../people.ts';
import { strangerAt } from '../strangers.ts';
import { asPerson } from './asPerson.ts';

/** Who has asked whom, and how many hours ago. */
const requests: [PersonName, PersonName, number][] = [
  ['samir', 'elif', 2],
  ['amara', 'elif', 26],
  ['elif', 'yusuf', 70],
];

/** Befriends somebody with many whom nobody else knows by name. */
export function befriendStrangers({ db }: Services, name: PersonName, count: number): void {
  for (let number = 0; number < count; number++) {
    db(friendships).insert(friendshipOf(idOf(name), strangerAt(number).id));
  }
}

export function addFriendRequests(services: Services): void {
  for (const [sender, recipient, hours] of requests) {
    const id = send_friend_request.run(asPerson(services, idOf(sender)), { target_user_id: idOf(recipient) });
    const created_at = new Date(Date.now() - hours * 3_600_000).toISOString();
    services.db(friend_requests).update({ id: String(id) }, { created_at });
    services.db(notifications).update({ resource_id: String(id) }, { created_at });
  }
}
