/** The system's own question: it lies over everything until somebody answers. */
interface Question {
  text: string;
  buttons: { name: string; give(): Promise<boolean> }[];
}

const asked: Question[] = [];

export const currentAlert = () => asked[0];

function ask(title = '', message = '', answers: [name: string | undefined, give: () => void][]) {
  const put: Question = { text: `${title}\n${message}`, buttons: [] };
  for (const [name, give] of answers) {
    if (!name) continue;
    const close = async () => {
      asked.splice(asked.indexOf(put), 1);
      give();
      return true;
    };
    put.buttons.push({ name, give: close });
  }
  asked.push(put);
}

interface Given {
  title?: string;
  message?: string;
}

const clicked = 'buttonClicked';
const places = { buttonPositive: -1, buttonNegative: -2, buttonNeutral: -3 };

export const alertModules = {
  AlertManager: {
    alertWithArgs: (
      { title, message, buttons }: Given & { buttons: Record<string, string>[] },
      done: (button: string) => void,
    ) =>
      ask(
        title,
        message,
        buttons.flatMap(Object.entries<string>).map(([id, name]) => [name, () => done(id)]),
      ),
  },
  DialogManagerAndroid: {
    getConstants: () => ({ buttonClicked: clicked, dismissed: 'dismissed', ...places }),
    showAlert: (
      { title, message, ...names }: Given & Partial<Record<keyof typeof places, string>>,
      _failed: () => void,
      done: (deed: string, button: number) => void,
    ) =>
      ask(
        title,
        message,
        Object.entries(places).map(([place, id]) => [
          names[place as keyof typeof places],
          () => done(clicked, id),
        ]),
      ),
  },
};
