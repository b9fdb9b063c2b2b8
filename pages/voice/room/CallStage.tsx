import { Stage } from './stage/Stage.tsx';
import './CallStage.css';

/** The two of a call, above what they write to each other. */
export const CallStage = () => (
  <div className="voice-call-stage">
    <Stage />
  </div>
);
