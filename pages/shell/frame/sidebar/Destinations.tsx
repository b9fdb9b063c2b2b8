import type { NavigationDestinationKey } from '#core/config/releaseGates.ts';
import { useShell, useShellValue } from '../../kernel/ShellProvider.tsx';
import { destinationForView } from '../../navigation/destinations.ts';
import { DestinationButton } from './DestinationButton.tsx';
import { useDestinations } from './useDestinations.ts';

interface DestinationsProps {
  compact: boolean;
  /** Without it all that people go to again and again. */
  only?: NavigationDestinationKey;
}

export function Destinations({ compact, only }: DestinationsProps) {
  const { features } = useShell();
  const current = useShellValue(
    shell => shell.navigation,
    ({ view }) => destinationForView(features, view),
  );
  return useDestinations()
    .filter(({ key, section }) => (only ? key === only : section === 'primary'))
    .map(destination => (
      <DestinationButton
        key={destination.key}
        destination={destination}
        current={destination.key === current}
        compact={compact}
      />
    ));
}
