import { Lazy } from '#shell/kernel/Lazy.tsx';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';

const load = async () => (await import('./viewer/OpenedImage.tsx')).OpenedImage;

/** Waits for somebody to open a picture. */
export function ImagePreviewHost() {
  const preview = useShellValue(
    shell => shell.overlays,
    overlays => overlays.preview,
  );
  return preview && <Lazy load={load} props={{ preview }} />;
}
