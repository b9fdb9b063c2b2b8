import { localizationService } from '#i18n/languages/localizationService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import type { MenuItem } from '#ui/layers/MenuPopup.tsx';
import { groupCalls } from '#voice/calls/groupCalls.ts';
import { changeGroup } from '../../groups/changeGroup.ts';
import { groupConversations } from '../../groups/groupConversations.ts';
import type { GroupConversation } from '../../records/groupConversation.ts';

/** What everybody in a group can do with it, the same wherever it is offered. */
export function groupMenu(
  shell: Shell,
  { id, name, mutedUntil }: Pick<GroupConversation, 'id' | 'name' | 'mutedUntil'>,
): MenuItem[] {
  const locale = localizationService.getLanguage();
  const t = createTranslator('messaging', locale);
  const known = shell
    .use(groupConversations)
    .getSnapshot()
    .groups?.find(group => group.id === id);

  async function leave(): Promise<void> {
    const verb = t('group.leave');
    if (!(await askToConfirm(shell, { title: t('group.confirmLeave'), body: name, verb, tone: 'danger' }))) return;
    // First out of its call: nobody has to be told that they are no longer in the group.
    const calls = shell.use(groupCalls);
    if (calls.getSnapshot().active?.id === id) await calls.leave();
    if (!(await changeGroup(shell, id, 'leave'))) return;
    // They may have gone on meanwhile.
    const place = shell.navigation.getSnapshot();
    const isOpen = place.view === 'directMessages' && place.groupId === id && !shell.navigation.isOnTheWay();
    if (isOpen) void shell.navigation.open('directMessages');
  }
  return [
    {
      icon: mutedUntil ? 'bell' : 'bellOff',
      label: t(mutedUntil ? 'group.unmute' : 'redesign.mute'),
      onSelect: () => changeGroup(shell, id, 'mute', { muted: !mutedUntil }),
    },
    ...(known?.activeCall?.owner
      ? [
          {
            icon: 'phoneOff',
            label: createTranslator('voice', locale)('call.endForAll'),
            tone: 'danger',
            onSelect: () => shell.use(groupCalls).end(id),
          } as const,
        ]
      : []),
    { icon: 'logout', label: t('group.leave'), tone: 'danger', onSelect: () => leave() },
  ];
}
