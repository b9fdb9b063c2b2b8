import type { ReactNode } from 'react';
import { useFailure } from '#core/loading/useFailure.ts';
import type { Loaded } from '#core/loading/useLoaded.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';

interface WhenHeardProps<Data> {
  loaded: Loaded<Data>;
  texts: {
    readonly loading: string;
    readonly unavailable: string;
    readonly unavailableHint?: string;
  };
  children(data: Data): ReactNode;
}

/** Draws what a station or podcast consists of, and says what is missing while it can't be read. */
export function WhenHeard<Data>({ loaded, texts, children }: WhenHeardProps<Data>) {
  const { retry } = useUiTexts();
  const refusal = useFailure(loaded);
  if (refusal && refusal.code !== 'NOT_OFFERED') {
    return (
      <ErrorStateCard
        title={texts.unavailable}
        description={texts.unavailableHint}
        retryLabel={retry}
        onRetry={loaded.reload}
      />
    );
  }
  const skeleton = (
    <div role="status" aria-label={texts.loading}>
      <Skeleton />
    </div>
  );
  return (
    <WhenLoaded loaded={loaded} skeleton={skeleton}>
      {children}
    </WhenLoaded>
  );
}
