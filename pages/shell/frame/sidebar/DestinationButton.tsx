import { communityStore } from '#communities/joined/communityStore.ts';
import { badges } from '#communities/unread/badges.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Count } from '#ui/controls/Count.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { useShell, useShellValue } from '../../kernel/ShellProvider.tsx';
import type { NavigationDestination } from '../../navigation/destinations.ts';
import { openDestination } from '../../navigation/openDestination.ts';
import { SidebarButton } from '../SidebarButton.tsx';

interface DestinationButtonProps {
  destination: NavigationDestination;
  current: boolean;
  compact?: boolean;
}

export function DestinationButton({ destination, current, compact }: DestinationButtonProps) {
  const { t } = useTranslation('navigation');
  const shell = useShell();
  const badge = useShellValue(
    shell => shell.use(badges),
    badges => destination.badge?.(badges) ?? 0,
  );
  const isAvailable = useShellValue(
    shell => shell.use(communityStore),
    communities =>
      destination.isAvailable?.({
        hasRadioWorkspace: communities.some(({ kind }) => kind === 'radio'),
        hasPodcastWorkspace: communities.some(({ kind }) => kind === 'podcast'),
      }) ?? true,
  );
  const { key, label, ariaLabel, icon, unavailableReason } = destination;
  const isUnread = key === 'dm' || key === 'communities';
  const said = { destination: label, value: badge };
  return (
    <SidebarButton
      data-nav-key={key}
      current={current}
      disabled={!isAvailable}
      aria-label={ariaLabel}
      aria-description={badge ? t(isUnread ? 'badge.unread' : 'badge.value', said) : undefined}
      tooltip={
        isAvailable ? (compact ? label : undefined) : (unavailableReason ?? t('nav.unavailable', { name: label }))
      }
      start={<Icon name={icon} filled={current} />}
      end={
        typeof badge === 'number' ? (
          <Count value={badge} calm={key === 'communities'} />
        ) : (
          <Tag tone="live">{t('nav.live.label')}</Tag>
        )
      }
      onClick={() => void openDestination(shell, key)}
    >
      {label}
    </SidebarButton>
  );
}
