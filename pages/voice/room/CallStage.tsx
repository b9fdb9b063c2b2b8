import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { type OwnCall, ownCall } from '../calls/ownCall.ts';
import { type ExpectedPerson, Stage } from './stage/Stage.tsx';
import './CallStage.css';

/** The people of a call, above what they write to each other. Those of a group stand in a row. */
export function CallStage() {
  const { use } = useShell();
  const call = useStoreValue(use(ownCall));
  return (
    <div className="voice-call-stage" data-group={call?.group !== undefined || undefined}>
      <Stage expected={call && listExpected(call)} />
    </div>
  );
}

function listExpected({ other, group }: OwnCall): readonly ExpectedPerson[] {
  if (!group) return other ? [other] : [];
  return group.memberPreview
    .filter(({ id }) => group.activeCall.ringing.includes(id))
    .map(({ id, name }) => ({ userId: id, displayName: name, isRung: true }));
}
