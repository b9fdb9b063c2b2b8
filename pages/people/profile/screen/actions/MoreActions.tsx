import { listPersonalActions } from '#communities/menus/memberMenu.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { MenuButton } from '#ui/layers/Menu.tsx';
import type { MenuItem } from '#ui/layers/MenuPopup.tsx';
import { setFollowed } from '../../../relations/listRelationActions.ts';
import { useRelation } from '../../../relations/relation.ts';
import type { ProfileScreenContext } from '../../profileContext.ts';
import { profileScreenService } from '../../profileScreenService.ts';

interface MoreActionsProps {
  person: WorkspaceMember;
  context: ProfileScreenContext;
  onChanged(): void;
}

/** What people rarely do with somebody. */
export function MoreActions({ person, context: { isMuted }, onChanged }: MoreActionsProps) {
  const { t } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const { userId } = person;
  const { isFollowed } = useRelation(userId);

  async function mute() {
    const answer = await profileScreenService.setMute(userId, !isMuted);
    if (answer.ok) onChanged();
    else pushFailure(answer.error, 'muteRefusal');
  }
  const items: MenuItem[] = [
    ...(isFollowed
      ? [
          {
            icon: 'eyeOff' as const,
            label: tCommon('profile.unfollow'),
            onSelect: () => setFollowed(shell, userId, false),
          },
        ]
      : []),
    {
      icon: isMuted ? 'bell' : 'bellOff',
      label: tCommon(isMuted ? 'action.unmute' : 'action.mute'),
      onSelect: () => mute(),
    },
    // Those with a button of their own stand beside the menu.
    ...listPersonalActions(shell, person).filter(({ button }) => !button),
  ];
  return <MenuButton icon="more" label={t('page.more')} items={items} />;
}
