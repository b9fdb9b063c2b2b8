import { useEffect, useEffectEvent, useState } from 'react';

const filesOf = ({ dataTransfer }: DragEvent) =>
  dataTransfer?.types.includes('Files') ? dataTransfer.files : undefined;

/** A file dropped beside its target would open in place of the application. */
function keepFilesOut(event: DragEvent): void {
  if (filesOf(event)) event.preventDefault();
}

/** Lets people drop files on an element, or anywhere in the `data-file-drop` around it: spread `target` on it. */
export function useFileDrop(onDrop: (files: FileList) => void, disabled = false) {
  const [target, setTarget] = useState<HTMLElement | null>(null);
  const [isOver, setOver] = useState(false);
  const take = useEffectEvent((files: FileList) => {
    if (!disabled) onDrop(files);
  });
  useEffect(() => {
    addEventListener('dragover', keepFilesOut);
    addEventListener('drop', keepFilesOut);
    return () => {
      removeEventListener('dragover', keepFilesOut);
      removeEventListener('drop', keepFilesOut);
    };
  }, []);
  useEffect(() => {
    const area = target?.closest<HTMLElement>('[data-file-drop]') ?? target;
    if (!area) return;
    const listening = new AbortController();
    const { signal } = listening;
    area.addEventListener('dragover', event => setOver(filesOf(event) !== undefined), { signal });
    area.addEventListener(
      'dragleave',
      ({ relatedTarget }) => {
        if (!(relatedTarget instanceof Node && area.contains(relatedTarget))) setOver(false);
      },
      { signal },
    );
    area.addEventListener(
      'drop',
      event => {
        setOver(false);
        const files = filesOf(event);
        if (files) take(files);
      },
      { signal },
    );
    return () => listening.abort();
  }, [target]);
  return { isOver: isOver && !disabled, target: { ref: setTarget } };
}
