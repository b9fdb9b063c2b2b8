import './Progress.css';

interface ProgressProps {
  /** Without it the work goes on for an unknown time. */
  value?: number | undefined;
  max?: number | undefined;
  label: string;
  tone?: 'accent' | 'success' | 'danger' | undefined;
}

export const Progress = ({ value, max = 1, label, tone = 'accent' }: ProgressProps) => (
  <progress className="ui-progress" value={value} max={max} aria-label={label} data-tone={tone} />
);
