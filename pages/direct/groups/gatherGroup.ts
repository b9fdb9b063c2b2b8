import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { GroupConversation, GroupPerson, GroupThread } from '../records/groupConversation.ts';
import { beginGroup, longestGroupName } from './changeGroup.ts';
import { groupConversations } from './groupConversations.ts';
import { groupOperations } from './groupOperations.ts';

/** The group of exactly these people, the person among them: the one they have, or a new one that bears their names. */
export async function gatherGroup(
  shell: Shell,
  people: readonly Pick<GroupPerson, 'id' | 'name'>[],
): Promise<ServiceResult<string>> {
  const conversations = shell.use(groupConversations);
  await conversations.refresh();
  const ids = new Set(people.map(({ id }) => id));
  const areAllKnown = (members: readonly GroupPerson[]) => members.every(({ id }) => ids.has(id));
  // The list names only the first few of each.
  const likely = ({ memberPreview }: GroupConversation) => memberPreview.length > 0 && areAllKnown(memberPreview);
  for (const { id } of (conversations.getSnapshot().groups ?? []).filter(likely)) {
    const read = await groupOperations.readGroupDmWorkspace<GroupThread>('read', id);
    if (!read.ok) return read;
    if (read.data.members.length === ids.size && areAllKnown(read.data.members)) return { ok: true, data: id };
  }
  const name = people
    .map(person => person.name)
    .join(', ')
    .slice(0, longestGroupName);
  const others = [...ids].filter(id => id !== shell.userId);
  return beginGroup(shell, name, others);
}
