import type { Services } from '../../core/module.ts';
import { unchecked_accounts } from '../../modules/account/eligibility.ts';
import { community_invites } from '../../modules/communities/invites.ts';
import { create_secret_community_invite, secret_community_invites } from '../../modules/communities/secretInvites.ts';
import { idOf, type PersonName } from '../people.ts';
import { steadyId } from '../steadyId.ts';
import { asPerson } from './asPerson.ts';

interface Link {
  label: string;
  by: PersonName;
  /** In days from now; those who came last did so two days ago. */
  made: number;
  ends: number | null;
  uses: number;
  limit: number | null;
  isRevoked?: boolean;
}

const links: Link[] = [
  { label: 'Saturday’s guests', by: 'elif', made: -5, ends: 9, uses: 4, limit: 10 },
  { label: 'Poster in the library', by: 'deniz', made: -40, ends: null, uses: 17, limit: null },
  { label: 'Flea market, the ones with the lamp', by: 'jonas', made: -24, ends: 6, uses: 5, limit: 5 },
  { label: 'Neighbours’ evening', by: 'lena', made: -60, ends: -46, uses: 8, limit: 25 },
  { label: 'Old website', by: 'deniz', made: -110, ends: null, uses: 3, limit: null, isRevoked: true },
];

const inDays = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString();

/** Links that people have made for a place, and one invitation that waits for an answer. */
export function addInvitations(services: Services): void {
  const { db } = services;
  for (const [place, { label, by, made, ends, uses, limit, isRevoked }] of links.entries()) {
    db(community_invites).insert({
      community_id: steadyId('community repairCafe'),
      code: `repair-cafe-${place + 1}`,
      created_by: idOf(by),
      created_at: inDays(made),
      campaign_label: label,
      max_uses: limit,
      uses,
      last_used_at: inDays(Math.max(made, Math.min(ends ?? 0, -2))),
      expires_at: ends === null ? null : inDays(ends),
      revoked_at: isRevoked ? inDays(-30) : null,
    });
  }
  const invitation = { target_community_id: steadyId('community lanternNight'), recipient_username: 'elif' };
  create_secret_community_invite.run(asPerson(services, idOf('jonas')), invitation);
  // Pavel is led to the check of his age wherever she wants to join.
  db(unchecked_accounts).insert({ user_id: idOf('pavel') });
  // Whoever starts the demo again next week still finds it.
  db(secret_community_invites).update({ recipient_id: idOf('elif') }, { expires_at: inDays(30) });
}
