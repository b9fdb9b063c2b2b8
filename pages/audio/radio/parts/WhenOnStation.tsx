import type { ReactNode } from 'react';
import type { Loaded } from '#core/loading/useLoaded.ts';
import { WhenHeard } from '../../frame/WhenHeard.tsx';
import { radioText } from './radioText.ts';

interface WhenOnStationProps<Data> {
  loaded: Loaded<Data>;
  children(data: Data): ReactNode;
}

/** Draws the broadcasts of a station, or what else it says of itself. */
export function WhenOnStation<Data>({ loaded, children }: WhenOnStationProps<Data>) {
  const { t } = radioText.useTexts();
  return (
    <WhenHeard loaded={loaded} texts={{ loading: t('station.loading'), unavailable: t('station.unavailable') }}>
      {children}
    </WhenHeard>
  );
}
