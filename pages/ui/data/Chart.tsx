import { useUiSurroundings } from '#ui/surroundings/uiSurroundings.ts';
import { axisSteps } from './chart/axisSteps.ts';
import './Chart.css';

interface ChartProps {
  /** What the chart shows, as a sentence. */
  label: string;
  /** Three at most, each with one value for each time. */
  series: readonly { label: string; values: readonly number[] }[];
  /** The times from left to right, as they are to be read. */
  times: readonly string[];
  /** What else is known of each time, as it is to be read. It stands in the table alone. */
  details?: readonly { label: string; values: readonly string[] }[];
  /** From which value on a time stands out. */
  outstanding?: number;
}

/** Numbers over time as lines; assistive technology gets them as a table. */
export function Chart({ label, series, times, details = [], outstanding = Infinity }: ChartProps) {
  const { locale } = useUiSurroundings();
  const steps = axisSteps(Math.max(...series.flatMap(({ values }) => values)));
  const top = steps.at(-1)!;
  const write = new Intl.NumberFormat(locale, { notation: 'compact' });
  const every = Math.ceil(times.length / 4);
  const across = (at: number) => (at / Math.max(1, times.length - 1)) * 100;
  return (
    <figure className="ui-chart">
      <div className="ui-chart-plot" aria-hidden="true">
        {steps.map(step => (
          <span key={step} style={{ bottom: `${(step / top) * 100}%` }}>
            {write.format(step)}
          </span>
        ))}
        <svg viewBox="0 0 100 100" preserveAspectRatio="none" aria-hidden="true">
          {series.map(({ label, values }) => (
            <polyline
              key={label}
              points={values.map((value, at) => `${across(at)},${100 - (value / top) * 100}`).join(' ')}
            />
          ))}
        </svg>
        {series.flatMap(({ label, values }) =>
          values.map(
            (value, at) =>
              value >= outstanding && (
                <i
                  key={`${label} ${times[at]}`}
                  style={{ left: `${across(at)}%`, bottom: `${(value / top) * 100}%` }}
                />
              ),
          ),
        )}
      </div>
      <div className="ui-chart-times" aria-hidden="true">
        {times.map(
          (time, at) =>
            at % every === 0 && (
              // The last one ends where the plot does.
              <span key={time} style={{ left: `${across(at)}%`, translate: `-${across(at)}%` }}>
                {time}
              </span>
            ),
        )}
      </div>
      <figcaption aria-hidden="true">
        {series.map(({ label }) => (
          <span key={label}>{label}</span>
        ))}
      </figcaption>
      <div className="ui-chart-table">
        <table>
          <caption>{label}</caption>
          <thead>
            <tr>
              <td />
              {[...series, ...details].map(({ label }) => (
                <th key={label}>{label}</th>
              ))}
            </tr>
          </thead>
          <tbody>
            {times.map((time, at) => (
              <tr key={time}>
                <th>{time}</th>
                {[...series, ...details].map(({ label, values }) => (
                  <td key={label}>{values[at]}</td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      </div>
    </figure>
  );
}
