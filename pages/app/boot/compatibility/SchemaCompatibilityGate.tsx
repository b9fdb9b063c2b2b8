import { type ReactNode, useState } from 'react';
import type { SchemaCompatibilityEvaluation } from '#core/backend/schemaCompatibility.ts';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { StartupLoadingView } from '../StartupLoadingView.tsx';
import { startServices } from '../startServices.ts';
import { runSchemaCompatibilityProbe } from './schemaProbe.ts';

const loadScreen = async () => (await import('./SchemaCompatibilityScreen.tsx')).SchemaCompatibilityScreen;

interface SchemaCompatibilityGateProps {
  /** What the backend said while the page was being prepared. */
  first: SchemaCompatibilityEvaluation;
  safeModeActive: boolean;
  children: ReactNode;
}

/** Lets the application in once the backend understands it, or can't be reached: then it opens offline. */
export function SchemaCompatibilityGate({ first, safeModeActive, children }: SchemaCompatibilityGateProps) {
  const [found, setFound] = useState<SchemaCompatibilityEvaluation | null>(first);

  async function retry() {
    setFound(null);
    const evaluation = await runSchemaCompatibilityProbe();
    if (evaluation.coreProduct) startServices(safeModeActive);
    setFound(evaluation);
  }

  if (!found) return <StartupLoadingView />;
  if (found.screen === 'NONE') return children;
  return <Lazy load={loadScreen} props={{ screen: found.screen, onRetry: retry }} />;
}
