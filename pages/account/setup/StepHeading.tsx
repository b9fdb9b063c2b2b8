/**
 * Heads a setup step; the title's tabIndex of -1 lets SetupFrame focus it while Tab passes it by.
 */
interface StepHeadingProps {
  id?: string;
  eyebrow: string;
  title: string;
  text?: string | undefined;
}

export const StepHeading = ({ id, eyebrow, title, text }: StepHeadingProps) => (
  <header className="account-setup-heading">
    <p>{eyebrow}</p>
    <h1 id={id} tabIndex={-1}>
      {title}
    </h1>
    {text && <p>{text}</p>}
  </header>
);
