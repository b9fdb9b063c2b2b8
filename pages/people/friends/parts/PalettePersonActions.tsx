import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { PalettePerson } from '#shell/surfaces/paletteSources.ts';
import { PersonActions } from '../../search/PersonActions.tsx';
import { usePersonActions } from '../../search/usePersonActions.ts';
import './PalettePersonActions.css';

/** Below the results of the command palette: the next step towards the person who is chosen there. */
export function PalettePersonActions({ person }: { person: PalettePerson }) {
  const { userId } = useShell();
  const actions = usePersonActions();
  if (person.userId === userId) return null;
  return (
    <div className="people-palette-actions">
      <PersonActions person={{ userId: person.userId, friendRequestAllowed: true, isFriend: false }} {...actions} />
    </div>
  );
}
