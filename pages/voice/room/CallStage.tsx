import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { ownCall } from '../calls/ownCall.ts';
import { Stage } from './stage/Stage.tsx';
import './CallStage.css';

/** The people of a call, above what they write to each other. Those of a group stand in a row. */
export function CallStage() {
  const isGroup = useShellValue(
    ({ use }) => use(ownCall),
    call => call?.group !== undefined,
  );
  return (
    <div className="voice-call-stage" data-group={isGroup || undefined}>
      <Stage />
    </div>
  );
}
