import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Tabs } from '#ui/choices/Tabs.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Drawer } from '#ui/layers/Drawer.tsx';
import type { Relationship } from '../../profileScreenService.ts';
import { Connections } from './Connections.tsx';
import { FollowRequestsPanel } from './FollowRequestsPanel.tsx';
import './ProfileConnectionsPanel.css';

export type ConnectionsTab = Relationship | 'requests';

interface ProfileConnectionsPanelProps extends DialogProps {
  userId: string;
  name: string;
  first: ConnectionsTab;
  canSeeFriends: boolean;
  canSeeFollows: boolean;
  /** Whoever follows the person, or is followed, has changed. */
  onChanged(): void;
}

/** The people around somebody, at the window's side. */
export function ProfileConnectionsPanel({
  userId,
  name,
  first,
  onChanged,
  onClose,
  ...sees
}: ProfileConnectionsPanelProps) {
  const { t } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const isOwn = useShell().userId === userId;
  const [tab, setTab] = useState(first);
  const tabs: ConnectionsTab[] = [
    ...(sees.canSeeFollows ? (['followers'] as const) : []),
    ...(sees.canSeeFriends ? (['friends'] as const) : []),
    ...(sees.canSeeFollows ? (['following', 'mutual'] as const) : []),
    ...(isOwn ? (['requests'] as const) : []),
  ];
  return (
    <Drawer open label={name} className="people-connections" onClose={onClose}>
      <header>
        <h2>{name}</h2>
        <IconButton icon="close" size="s" label={tCommon('action.close')} onClick={onClose} />
      </header>
      <Tabs
        label={name}
        value={tab}
        onChange={setTab}
        options={tabs.map(value => ({ value, label: t(`connections.${value}`) }))}
      >
        {tab === 'requests' ? (
          <FollowRequestsPanel onChanged={onChanged} />
        ) : (
          <Connections key={tab} userId={userId} kind={tab} isOwn={isOwn} onChanged={onChanged} onClose={onClose} />
        )}
      </Tabs>
    </Drawer>
  );
}
