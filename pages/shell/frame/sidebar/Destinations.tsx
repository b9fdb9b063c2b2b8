import { useShell, useShellValue } from '../../kernel/ShellProvider.tsx';
import { destinationForView } from '../../navigation/destinations.ts';
import { DestinationButton } from './DestinationButton.tsx';
import { useDestinations } from './useDestinations.ts';

export function Destinations({ compact }: { compact: boolean }) {
  const { features } = useShell();
  const current = useShellValue(
    shell => shell.navigation,
    ({ view }) => destinationForView(features, view),
  );
  return useDestinations()
    .filter(({ section }) => section === 'primary')
    .map(destination => (
      <DestinationButton
        key={destination.key}
        destination={destination}
        current={destination.key === current}
        compact={compact}
      />
    ));
}
