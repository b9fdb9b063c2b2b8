import { type MouseEvent, type ReactNode, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { eventPoint } from '#shell/notices/eventPoint.ts';
import { VolumePopover } from '#voice/person/VolumePopover.tsx';
import type { MeetingParticipant } from '../model/meetingSessionSnapshot.ts';
import { listPersonMenu } from './listPersonMenu.ts';

/** Opens the menu of somebody in a meeting where they were pressed. `popover` belongs beside that. */
export function useMeetingParticipantActions(person: MeetingParticipant): {
  openMenu(event: MouseEvent): void;
  popover: ReactNode;
} {
  const shell = useShell();
  const { t } = useTranslation('meetings');
  const { displayName: name } = person;
  const [volumeAt, setVolumeAt] = useState<{ x: number; y: number } | null>(null);
  return {
    openMenu(event) {
      event.preventDefault();
      const point = eventPoint(event);
      const items = listPersonMenu(shell, person, { onVolume: () => setVolumeAt(point) });
      shell.overlays.openContextMenu(point, t('person.actions', { name }), items);
    },
    popover: (
      <VolumePopover
        person={{ identity: person.identity, name }}
        label={t('person.volumeOf', { name })}
        title={t('person.volume')}
        hint={t('person.onlyHere', { name })}
        anchor={volumeAt}
        onClose={() => setVolumeAt(null)}
      />
    ),
  };
}
