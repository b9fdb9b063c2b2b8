import { useEffect, useState } from 'react';

/** Where to show an image from, also before it is uploaded. */
export function useImageAddress(image: File | string | null | undefined): string | undefined {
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
