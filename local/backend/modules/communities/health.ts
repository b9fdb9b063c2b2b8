import { rpc } from '../../core/module.ts';
import { uuid } from '../../core/schema.ts';
import { messages } from '../chat/messages.ts';
import { requirePermission } from './communities.ts';
import { safety_reports } from './reports.ts';

/** Below that nobody can tell anything. */
const fewestMessages = 10;
const mostReports = 5;
const windowMs = 30 * 86_400_000;

export const read_community_health = rpc({ target_community: uuid }, ({ db, me }, { target_community }) => {
  requirePermission(db, me, 'manageCommunity', target_community);
  const since = new Date(Date.now() - windowMs).toISOString();
  const said = db(messages).page(
    { community_id: target_community },
    { orderBy: 'created_at', descending: true, limit: fewestMessages },
  );
  const open = db(safety_reports).where({ community_id: target_community, conversation_id: null, status: 'open' });
  if (open.length) return { state: open.length > mostReports ? 'AT_RISK' : 'WATCH' };
  const isBusy = said.length === fewestMessages && said.every(({ created_at }) => created_at >= since);
  return { state: isBusy ? 'HEALTHY' : 'INSUFFICIENT_DATA' };
});
