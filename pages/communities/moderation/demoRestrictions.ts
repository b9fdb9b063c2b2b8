import { demoPeople } from '#core/demo/mockMembers.ts';
import { createListeners } from '#core/state/listeners.ts';
import type { DemoAuditLog } from '../audit/demoAuditLog.ts';
import type { MemberManagementService, MemberRestriction } from './memberManagementService.ts';

const usualMinutes = 60;
const nameOf = (userId: string) =>
  Object.values(demoPeople).find(person => person.userId === userId)?.displayName ?? userId;

/** With the demo data, restrictions hold until the page ends. */
export function createDemoRestrictions(log: Pick<DemoAuditLog, 'append'>): MemberManagementService {
  const restrictions = new Map<string, readonly MemberRestriction[]>();
  const changes = createListeners<string>();
  const listOf = (communityId: string) => restrictions.get(communityId) ?? [];
  return {
    async moderateMember({ communityId, userId, action, reason, minutes = usualMinutes }) {
      const displayName = nameOf(userId);
      const lifted = action === 'kick' ? undefined : action.endsWith('ban') ? 'ban' : 'timeout';
      const others = listOf(communityId).filter(one => one.userId !== userId || one.type !== lifted);
      const now = new Date();
      const expiresAt = action === 'timeout' ? new Date(now.getTime() + minutes * 60_000).toISOString() : null;
      const added: MemberRestriction[] =
        action === 'ban' || action === 'timeout'
          ? [{ type: action, userId, displayName, reason: reason.trim(), expiresAt, createdAt: now.toISOString() }]
          : [];
      restrictions.set(communityId, [...added, ...others]);
      log.append({
        communityId,
        actionType: 'moderation_action',
        targetType: 'member',
        targetId: userId,
        reason: `${action} ${displayName}: ${reason.trim()}`,
      });
      changes.tell(communityId);
      return { ok: true, data: undefined };
    },
    listModerationStates: async communityId => ({
      ok: true,
      data: listOf(communityId).filter(({ expiresAt }) => !expiresAt || Date.parse(expiresAt) > Date.now()),
    }),
    subscribe: changes.add,
  };
}
