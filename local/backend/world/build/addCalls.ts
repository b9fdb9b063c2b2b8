import type { Services } from '../../core/module.ts';
import { dm_call_participants, dm_calls } from '../../modules/voice/directCalls.ts';
import { group_call_members, group_calls } from '../../modules/voice/groupCalls.ts';
import { idOf, type PersonName } from '../people.ts';
import { steadyId } from '../steadyId.ts';

interface PastCall {
  /** The conversation, called as in its script. */
  readonly place: string;
  readonly from: PersonName;
  readonly to: PersonName;
  readonly call_type: 'voice' | 'video';
  readonly status: 'completed' | 'missed';
  readonly hoursAgo: number;
  readonly seconds: number;
}

const calls: PastCall[] = [
  {
    place: 'elif mira',
    from: 'elif',
    to: 'mira',
    call_type: 'video',
    status: 'completed',
    hoursAgo: 20,
    seconds: 1_457,
  },
  { place: 'elif jonas', from: 'jonas', to: 'elif', call_type: 'voice', status: 'missed', hoursAgo: 5, seconds: 0 },
];

/** Two of a group talk whenever somebody looks in. */
export const groupCall = {
  id: steadyId('call Duck watch'),
  group: 'Duck watch',
  people: ['jonas', 'hugo'],
  minutesAgo: 6,
} as const;

/** After the groups have been added. */
export function addGroupCall({ db }: Services): void {
  const { id, group, people, minutesAgo } = groupCall;
  const started_at = new Date(Date.now() - minutesAgo * 60_000).toISOString();
  db(group_calls).insert({
    id,
    group_id: steadyId(`group ${group}`),
    started_by: idOf(people[0]),
    mode: 'voice',
    started_at,
  });
  for (const who of people) db(group_call_members).insert({ call_id: id, user_id: idOf(who), state: 'inside' });
}

/** Who has called whom lately. */
export function addCalls({ db }: Services): void {
  for (const { place, from, to, call_type, status, hoursAgo, seconds } of calls) {
    const [created_by, invitee_id] = [idOf(from), idOf(to)];
    const id = steadyId(`call ${from} ${to}`);
    const started_at = new Date(Date.now() - hoursAgo * 3_600_000).toISOString();
    db(dm_calls).insert({
      id,
      created_by,
      invitee_id,
      call_type,
      status,
      started_at,
      created_at: started_at,
      expires_at: started_at,
      ended_at: started_at,
      duration_seconds: seconds,
      conversation_id: steadyId(`conversation ${place}`),
    });
    for (const user_id of [created_by, invitee_id]) db(dm_call_participants).insert({ call_id: id, user_id });
  }
}
