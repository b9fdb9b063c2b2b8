import { type DragEvent, useEffect, useState } from 'react';

const holdsFiles = ({ dataTransfer }: { dataTransfer: DataTransfer | null }) =>
  dataTransfer?.types.includes('Files') ?? false;

/** A file dropped beside its target would open in place of the application. */
function keepFilesOut(event: globalThis.DragEvent): void {
  if (holdsFiles(event)) event.preventDefault();
}

/** Lets people drop files on an element: spread `target` on it. */
export function useFileDrop(onDrop: (files: FileList) => void, disabled = false) {
  const [isOver, setOver] = useState(false);
  useEffect(() => {
    addEventListener('dragover', keepFilesOut);
    addEventListener('drop', keepFilesOut);
    return () => {
      removeEventListener('dragover', keepFilesOut);
      removeEventListener('drop', keepFilesOut);
    };
  }, []);
  const target = {
    onDragOver: (event: DragEvent) => setOver(!disabled && holdsFiles(event)),
    onDragLeave({ currentTarget, relatedTarget }: DragEvent) {
      if (!(relatedTarget instanceof Node && currentTarget.contains(relatedTarget))) setOver(false);
    },
    onDrop(event: DragEvent) {
      setOver(false);
      if (!disabled && holdsFiles(event)) onDrop(event.dataTransfer.files);
    },
  };
  return { isOver: isOver && !disabled, target };
}
