import { useEffect, useState } from 'react';
import type { ChosenImage } from './settingsDraft.ts';

/** Where to show an image from, also before it is uploaded. */
export function useImageAddress(image: ChosenImage): string | undefined {
  const [preview, setPreview] = useState<string>();
  useEffect(() => {
    if (!(image instanceof File)) return;
    const address = URL.createObjectURL(image);
    setPreview(address);
    return () => {
      setPreview(undefined);
      URL.revokeObjectURL(address);
    };
  }, [image]);
  return image instanceof File ? preview : (image ?? undefined);
}
