/*
 * Shows the save bar in three states, one below the other: unsaved changes, saved, and an error
 * that disables the button. The buttons have no handlers, so nothing moves between the states.
 */
import { Button } from '#ui/controls/Button.tsx';
import type { KitSection } from '#ui/kit/kitSection.ts';
import { SaveBar } from './SaveBar.tsx';

const SaveBars = () => (
  <>
    <SaveBar message="You have unsaved changes.">
      <Button kind="primary">Save</Button>
    </SaveBar>
    <SaveBar tone="success" message="Saved.">
      <Button kind="primary">Save</Button>
    </SaveBar>
    <SaveBar tone="danger" message="Give it a name.">
      <Button kind="primary" disabled>
        Save
      </Button>
    </SaveBar>
  </>
);

export const section: KitSection = { title: 'Saving a long form', order: 418, Sample: SaveBars };
