import type { ReactNode } from 'react';
import type { Loaded } from '#core/loading/useLoaded.ts';
import { WhenHeard } from '../../frame/WhenHeard.tsx';
import { podcastText } from './podcastText.ts';

interface WhenInLibraryProps<Data> {
  loaded: Loaded<Data>;
  children(data: Data): ReactNode;
}

/** Draws the episodes of a podcast, or what else it consists of. */
export function WhenInLibrary<Data>({ loaded, children }: WhenInLibraryProps<Data>) {
  const { t } = podcastText.useTexts();
  const texts = {
    loading: t('library.loading'),
    unavailable: t('library.unavailable'),
    unavailableHint: t('library.unavailableHint'),
  };
  return (
    <WhenHeard loaded={loaded} texts={texts}>
      {children}
    </WhenHeard>
  );
}
