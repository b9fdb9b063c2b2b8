import { useStoreValue } from '#core/state/useStoreValue.ts';
import type { Person } from '../frame/person.ts';
import { Lazy } from '../kernel/Lazy.tsx';
import { Curtain } from './Curtain.tsx';
import { quickLock } from './quickLock.ts';

interface QuickLockProps {
  person: Person;
  onLogout: () => void;
}

const loadScreen = async () => (await import('#account/lock/QuickLockScreen.tsx')).QuickLockScreen;

/** Hides the window while it is locked, from its first picture on. */
export const QuickLock = (props: QuickLockProps) =>
  useStoreValue(quickLock) && (
    <Curtain label="Corvela app locked">
      <Lazy load={loadScreen} props={props} />
    </Curtain>
  );
