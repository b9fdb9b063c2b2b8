import { type ReactNode, useEffect, useState } from 'react';
import type { SchemaCompatibilityEvaluation } from '#core/backend/schemaCompatibility.ts';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { StartupLoadingView } from '../StartupLoadingView.tsx';
import { startServices } from '../startServices.ts';
import { runSchemaCompatibilityProbe } from './schemaProbe.ts';

const loadScreen = async () => (await import('./SchemaCompatibilityScreen.tsx')).SchemaCompatibilityScreen;

/** Lets the application in once the backend understands it, or can't be reached: then it opens offline. */
export function SchemaCompatibilityGate({
  safeModeActive,
  children,
}: {
  safeModeActive: boolean;
  children: ReactNode;
}) {
  const [found, setFound] = useState<SchemaCompatibilityEvaluation | null>(null);
  useEffect(() => {
    if (found) return;
    let isCurrent = true;
    void runSchemaCompatibilityProbe().then(evaluation => {
      if (!isCurrent) return;
      setFound(evaluation);
      if (evaluation.coreProduct) startServices(safeModeActive);
    });
    return () => {
      isCurrent = false;
    };
  }, [found, safeModeActive]);

  if (!found) return <StartupLoadingView />;
  if (found.screen === 'NONE') return children;
  return <Lazy load={loadScreen} props={{ screen: found.screen, onRetry: () => setFound(null) }} />;
}
