/*
 * Sets up the people who run the service: their roles, the reviewers of verification, one open
 * request, a trail of past actions and one finished export. Times are given in hours before or
 * after now. Roles and trail are separate lists that are meant to agree, so a change to one may
 * need a change to the other.
 */
import type { Services } from '../../core/module.ts';
import { operator_exports } from '../../modules/operator/exportSource.ts';
import { operator_audit, operator_roles } from '../../modules/operator/operators.ts';
import { verification_requests, verification_reviewers } from '../../modules/people/verificationRequests.ts';
import { hoursFromNow } from '../hoursFromNow.ts';
import { idOf, type PersonName } from '../people.ts';

/** Sofia has left the team, and Jonas only helps out. */
const team = [
  { who: 'mira', role_key: 'root_owner', since: 9_000 },
  { who: 'deniz', role_key: 'support_agent', since: 5_200 },
  { who: 'jonas', role_key: 'support_agent', since: 70, until: 98 },
  { who: 'kasia', role_key: 'program_manager', since: 3_100 },
  { who: 'noor', role_key: 'safety_reviewer', since: 2_600 },
  // Nobody decides about a business of their own, so it takes somebody besides Mira.
  { who: 'noor', role_key: 'business_reviewer', since: 2_600 },
  { who: 'sofia', role_key: 'auditor', since: 4_700, left: 400 },
] as const;

/**
 * Newest first. Some entries mirror the team: roles.assigned 70 hours ago is when jonas got his
 * role, and roles.revoked 400 hours ago is when sofia lost hers. An entry without a result counts
 * as a success.
 */
const done: readonly [
  by: PersonName,
  hoursAgo: number,
  action: string,
  target: string,
  result?: 'denied' | 'failed',
][] = [
  ['deniz', 1.2, 'support.ticket.reviewed', 'support_ticket'],
  ['kasia', 3, 'programs.application.approved', 'publisher_application'],
  ['jonas', 5, 'audit.list.opened', 'audit_log', 'denied'],
  ['deniz', 9, 'support.status.changed', 'support_ticket'],
  ['mira', 26, 'flags.gate.opened', 'feature_flag'],
  ['mira', 70, 'roles.assigned', 'role_assignment'],
  ['kasia', 75, 'exports.requested', 'publisher_application', 'failed'],
  ['mira', 400, 'roles.revoked', 'role_assignment'],
];

/** Who runs the service, and what they have done lately. */
export function addOperators({ db }: Services): void {
  const granted_by = idOf('mira');
  // One row for each role, so somebody with two roles appears twice. What remains in end is until,
  // left or nothing, and the checks with "in" tell these apart.
  for (const { who, role_key, since, ...end } of team) {
    db(operator_roles).insert({
      user_id: idOf(who),
      role_key,
      granted_by: who === 'mira' ? null : granted_by,
      created_at: hoursFromNow(-since),
      expires_at: 'until' in end ? hoursFromNow(end.until) : null,
      revoked_at: 'left' in end ? hoursFromNow(-end.left) : null,
    });
  }
  // Reviewing verification is kept in a table of its own; a role in the team doesn't put anybody
  // here.
  for (const who of ['mira', 'noor'] as const) db(verification_reviewers).insert({ user_id: idOf(who) });
  db(verification_requests).insert({
    target_type: 'profile',
    target_id: idOf('samir'),
    requested_by: idOf('samir'),
    type: 'creator_verified',
    category: 'creator',
    reason: 'I teach the oud in three cities, and others have begun to offer lessons in my name.',
    links: ['https://oud-lessons.example/samir'],
    requested_at: hoursFromNow(-31),
  });
  for (const [by, hoursAgo, action_type, target_type, result = 'success'] of done) {
    const created_at = hoursFromNow(-hoursAgo);
    db(operator_audit).insert({ actor_id: idOf(by), action_type, target_type, result, created_at });
  }
  // The export took a tenth of an hour, six minutes, and expires 168 hours after it was requested,
  // a full week.
  db(operator_exports).insert({
    user_id: granted_by,
    module: 'support_tickets',
    format: 'csv',
    status: 'completed',
    created_at: hoursFromNow(-50),
    completed_at: hoursFromNow(-49.9),
    expires_at: hoursFromNow(118),
  });
}
