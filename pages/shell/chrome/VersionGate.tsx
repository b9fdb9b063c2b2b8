import { useEffect, useState } from 'react';
import { clientVersionStatus } from '#core/flags/clientVersionStatus.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { updaterService } from '#core/update/updaterService.ts';
import { walls } from '../gates/walls.ts';
import { Lazy } from '../kernel/Lazy.tsx';
import './VersionGate.css';

const loadRequiredUpdate = async () => (await import('./RequiredUpdate.tsx')).RequiredUpdate;
const loadNotice = async () => (await import('./UpdateNotice.tsx')).UpdateNotice;

/** Offers an update, and insists on it when the servers no longer understand this version. */
export function VersionGate() {
  const client = useStoreValue(clientVersionStatus);
  const isRequired = useStoreValue(walls.update);
  const { status, version } = useStoreValue(updaterService);
  const [dismissed, setDismissed] = useState('');
  useEffect(updaterService.follow, []);
  if (isRequired) return <Lazy load={loadRequiredUpdate} props={client} />;
  const recommended = client.status === 'update_recommended' ? client.latestVersion : '';
  // What lies ready on this computer is worth a word even if the servers don't mention it.
  const offered = (status === 'ready_to_install' && version) || recommended;
  if (!offered || offered === dismissed) return null;
  return <Lazy load={loadNotice} props={{ version: offered, onDismiss: () => setDismissed(offered) }} />;
}
