import { type ReactNode, useState } from 'react';
import { UntilBack } from '#core/network/UntilBack.ts';
import { isSafeMediaUrl } from '#ui/media/isSafeMediaUrl.ts';
import { PageImage } from '#ui/media/PageMedia.tsx';

interface PictureProps {
  /** Addresses to try in this order. */
  sources: readonly (string | null | undefined)[];
  /** Missing where the style sheet decides. */
  size?: number | undefined;
  priority?: 'lazy' | 'eager' | undefined;
  /** Hears of each address that doesn't load. */
  onFail?: (() => void) | undefined;
  /** Shows when none of them loads. */
  children: ReactNode;
}

/** A picture that takes another's place shows once it is there: give each subject a `key` of its own. */
export function Picture({ sources, size, priority = 'lazy', onFail, children }: PictureProps) {
  const candidates = [...new Set(sources.filter(isSafeMediaUrl).map(source => source?.trim()))];
  const list = candidates.join('\n');
  const [failed, setFailed] = useState({ list, count: 0 });
  const at = failed.list === list ? failed.count : 0;
  const source = candidates[at];
  if (!candidates.length) return children;
  if (!source) return <UntilBack onBack={() => setFailed({ list, count: 0 })}>{children}</UntilBack>;
  return (
    <PageImage
      src={source}
      alt=""
      width={size}
      height={size}
      loading={priority}
      draggable={false}
      onError={() => {
        setFailed({ list, count: at + 1 });
        onFail?.();
      }}
    />
  );
}
