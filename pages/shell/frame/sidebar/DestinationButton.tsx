import { useState } from 'react';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Count, Dot } from '#ui/controls/Count.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { useShell } from '../../kernel/ShellProvider.tsx';
import type { NavigationDestination } from '../../navigation/destinations.ts';
import { openDestination } from '../../navigation/openDestination.ts';
import { SidebarButton } from '../SidebarButton.tsx';

const silent = createStore<number | 'live'>(0);
const always = createStore(true);

interface DestinationButtonProps {
  destination: NavigationDestination;
  current: boolean;
  compact?: boolean;
}

export function DestinationButton({ destination, current, compact }: DestinationButtonProps) {
  const { t } = useTranslation('navigation');
  const shell = useShell();
  const [facts] = useState(() => ({
    badge: destination.badge?.(shell) ?? silent,
    isAvailable: destination.isAvailable?.(shell) ?? always,
  }));
  const badge = useStoreValue(facts.badge);
  const isAvailable = useStoreValue(facts.isAvailable);
  const { key, label, ariaLabel, icon, unavailableReason, tooltip = label } = destination;
  const isUnread = key === 'dm' || key === 'communities';
  const said = { destination: label, value: badge === 'live' ? t('nav.live.label') : badge };
  return (
    <SidebarButton
      data-nav-key={key}
      current={current}
      disabled={!isAvailable}
      aria-label={ariaLabel}
      aria-description={badge ? t(isUnread ? 'badge.unread' : 'badge.value', said) : undefined}
      tooltip={
        isAvailable ? (compact ? tooltip : undefined) : (unavailableReason ?? t('nav.unavailable', { name: label }))
      }
      start={<Icon name={icon} filled={current} />}
      end={
        typeof badge === 'number' ? (
          <Count value={badge} calm={key === 'communities'} />
        ) : compact ? (
          <Dot />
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
