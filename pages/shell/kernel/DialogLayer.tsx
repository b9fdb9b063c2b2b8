import { Lazy } from './Lazy.tsx';
import { useShell, useShellValue } from './ShellProvider.tsx';

/** Shows the dialogs that `shell.dialogs` opened. */
export function DialogLayer() {
  const { dialogs } = useShell();
  const open = useShellValue(
    shell => shell.dialogs,
    all => all,
  );
  return open.map(({ id, load, props }) => (
    <Lazy key={id} load={load} props={{ ...props, onClose: () => dialogs.close(id) }} />
  ));
}
