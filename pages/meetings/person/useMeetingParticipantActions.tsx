import { type MouseEvent, type ReactNode, useState } from 'react';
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
  const [volumeAt, setVolumeAt] = useState<{ x: number; y: number } | null>(null);
  return {
    openMenu(event) {
      event.preventDefault();
      const point = eventPoint(event);
      const items = listPersonMenu(shell, person, { onVolume: () => setVolumeAt(point) });
      shell.overlays.openContextMenu(point, person.displayName, items);
    },
    popover: (
      <VolumePopover
        person={{ identity: person.identity, name: person.displayName }}
        anchor={volumeAt}
        onClose={() => setVolumeAt(null)}
      />
    ),
  };
}
