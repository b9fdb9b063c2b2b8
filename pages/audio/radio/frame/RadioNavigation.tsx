import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Dot } from '#ui/controls/Count.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { PathItem } from '#ui/layout/PathItem.tsx';
import { AudioPanel } from '../../frame/AudioPanel.tsx';
import { openRadioSection, type RadioSection } from '../parts/radioPlace.ts';
import { radioText } from '../parts/radioText.ts';
import { isLive, type Station } from '../parts/station.ts';

const icons: Readonly<Record<RadioSection, IconName>> = {
  live: 'broadcast',
  listenerChat: 'chat',
  schedule: 'calendar',
  programs: 'headphones',
  hosts: 'microphone',
  announcements: 'megaphone',
};

interface RadioNavigationProps {
  station: Station;
  sections: readonly RadioSection[];
  /** None while a broadcast is open. */
  current: RadioSection | undefined;
}

export function RadioNavigation({ station, sections, current }: RadioNavigationProps) {
  const { t } = radioText.useTexts();
  const shell = useShell();
  const { community, access, broadcasts, chat } = station;
  const isOnAir = broadcasts.state === 'there' && broadcasts.data.some(isLive);
  const open = sections.filter(section => section !== 'listenerChat' || chat);
  return (
    <AudioPanel community={community} access={access} label={t('section.title', { name: community.name })}>
      {open.map(section => (
        <PathItem
          key={section}
          icon={icons[section]}
          current={section === current}
          {...(section === 'listenerChat' && { unread: chat?.unread, count: chat?.mentions })}
          end={section === 'live' && isOnAir && <Dot label={t('broadcast.onAir')} />}
          onClick={() => void openRadioSection(shell, community.id, section)}
        >
          {station.nameOf(section) ?? t(`section.${section}`)}
        </PathItem>
      ))}
    </AudioPanel>
  );
}
