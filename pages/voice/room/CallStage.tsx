import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { ownCall } from '../calls/ownCall.ts';
import { Stage } from './stage/Stage.tsx';
import './CallStage.css';

/** The people of a call, above what they write to each other. Those of a group stand in a row. */
export function CallStage() {
  const { isGroup, other } = useShellValue(
    ({ use }) => use(ownCall),
    call => ({ isGroup: call?.group !== undefined, other: call?.other }),
  );
  return (
    <div className="voice-call-stage" data-group={isGroup || undefined}>
      <Stage expected={other} />
    </div>
  );
}
