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
          <Lazy load={load} props={{ ...props, onClose }} />
        </UnframedPlace>
      </Contained>
    );
  });
}
