import './StepBar.css';

interface StepBarProps {
  /** The steps that are done, the present one included. */
  value: number;
  max: number;
  label: string;
}

/** How far somebody is in a dialog of several steps. */
export const StepBar = ({ value, max, label }: StepBarProps) => (
  <div
    className="ui-step-bar"
    role="progressbar"
    aria-label={label}
    aria-valuemin={0}
    aria-valuenow={value}
    aria-valuemax={max}
  >
    {Array.from({ length: max }, (_, step) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: steps don't move
      <i key={step} data-done={step < value} />
    ))}
  </div>
);
