import type { Translator } from '#i18n/locales/messages.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { nameRole } from '../rules/nameRole.ts';
import type { AuditLogEntry, LoggedRole } from './auditEntry.ts';

/** Which roles somebody was given and which they lost. */
export function describeRoles(
  { givenRoles = [], takenRoles = [] }: AuditLogEntry,
  { roles }: Pick<WorkspaceCommunity, 'roles'>,
  t: Translator<'community'>,
  tMessaging: Translator<'messaging'>,
): string[] {
  function name(logged: LoggedRole): string {
    const known = roles.find(({ id }) => id === logged.id);
    return known ? nameRole(known, tMessaging) : logged.name;
  }
  return [
    ...givenRoles.map(role => t('audit.roleGiven', { role: name(role) })),
    ...takenRoles.map(role => t('audit.roleTaken', { role: name(role) })),
  ];
}
