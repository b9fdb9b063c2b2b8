import type { WorkspaceMember } from '#communities/records/workspaceCommunity.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { listMemberActions } from '#shell/menus/memberMenu.ts';
import { Button } from '#ui/controls/Button.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import type { MenuItem } from '#ui/layers/MenuPopup.tsx';

/** The two nearest things one can do with somebody; the others are in a menu. */
export function PersonActions({ member }: { member: WorkspaceMember }) {
  const { t } = useTranslation('common');
  const { t: tFeed } = useTranslation('feed');
  const shell = useShell();
  const { userId } = member;
  const message: MenuItem = {
    label: t('profile.message'),
    onSelect: () => void shell.navigation.open({ view: 'directMessages', userId }),
  };
  const actions = listMemberActions(shell, member);
  const near = [...(shell.features.screenOf('directMessages') ? [message] : []), ...actions]
    .filter(({ tone, disabled }) => !tone && !disabled)
    .slice(0, 2);
  const others = actions.filter(action => !near.includes(action));
  return (
    <div className="profiles-actions">
      {near.map(({ label, onSelect }, at) => (
        <Button key={label} size="s" kind={at ? 'default' : 'primary'} onClick={onSelect}>
          {label}
        </Button>
      ))}
      {others.length > 0 && <MenuButton icon="more" size="s" label={tFeed('card.more')} items={others} />}
    </div>
  );
}
