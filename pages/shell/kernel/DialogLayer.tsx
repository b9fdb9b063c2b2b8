import { type ReactNode, useState } from 'react';
import { DialogPlace } from '#ui/layers/dialogPlace.ts';
import { isClosingAsked } from '../entrance/askBeforeClosing.ts';
import { BrokenDialog } from './BrokenDialog.tsx';
import { Contained } from './Contained.tsx';
import { Lazy } from './Lazy.tsx';
import { useShell, useShellValue } from './ShellProvider.tsx';
import { UnframedPlace } from './UnframedPlace.tsx';

/** Shows the dialogs that `shell.dialogs` opened. */
export function DialogLayer() {
  const { dialogs } = useShell();
  const open = useShellValue(shell => shell.dialogs);
  return open.map(({ id, load, props }) => {
    const onClose = () => dialogs.close(id);
    return (
      <Contained key={id} part="dialog" broken={retry => <BrokenDialog onRetry={retry} onClose={onClose} />}>
        <UnframedPlace>
          <BeforeCurtain>
            <Lazy load={load} props={{ ...props, onClose }} />
          </BeforeCurtain>
        </UnframedPlace>
      </Contained>
    );
  });
}

/** Whoever closes a locked window is asked in front of its curtain: behind it nobody could answer. */
function BeforeCurtain({ children }: { children: ReactNode }) {
  const [place] = useState(
    () => (isClosingAsked() && document.querySelector<HTMLElement>('.shell-curtain')) || undefined,
  );
  return <DialogPlace value={place}>{children}</DialogPlace>;
}
