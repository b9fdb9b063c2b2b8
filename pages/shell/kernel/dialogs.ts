import { hasSameMembers } from '#core/state/changeRecords.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { Load } from './feature.ts';

/** Every dialog is given the way to end itself. */
export interface DialogProps {
  onClose(): void;
}

interface OpenDialog {
  readonly id: number;
  readonly load: Load<DialogProps>;
  readonly props: object;
}

/** The dialogs that stand over the workspace, the newest last. */
export interface Dialogs extends ReadableStore<readonly OpenDialog[]> {
  /** Answers the function that closes the dialog again. */
  open<Props extends DialogProps>(load: Load<Props>, props: Omit<Props, keyof DialogProps>): () => void;
  close(id: number): void;
  closeAll(): void;
}

export function createDialogs(): Dialogs {
  const open = createStore<readonly OpenDialog[]>([]);
  let lastId = 0;
  const close = (id: number) => open.update(dialogs => dialogs.filter(dialog => dialog.id !== id));
  return {
    getSnapshot: open.getSnapshot,
    subscribe: open.subscribe,
    open(load, props) {
      // Whoever presses twice, as nothing has come yet, wants it once.
      const newest = open.getSnapshot().at(-1);
      if (newest?.load === load && hasSameMembers(newest.props, props)) return () => close(newest.id);
      const id = ++lastId;
      const dialog = { id, load: load as unknown as Load<DialogProps>, props };
      open.update(dialogs => [...dialogs, dialog]);
      return () => close(id);
    },
    close,
    closeAll: () => open.set([]),
  };
}
