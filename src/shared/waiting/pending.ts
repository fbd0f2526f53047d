import { Handled } from './handled'

type Id = string | number

interface Question<Answer> {
  id: Id
  resolve(answer: Answer): void
  reject(error: Error): void
  timer: ReturnType<typeof setTimeout>
}

/** Questions whose answers are on their way. */
export class Pending<Answer> {
  private readonly questions = new Set<Question<Answer>>()

  /** Without an answer in time it rejects with `late`. */
  wait(id: Id, ms: number, late: string) {
    return new Promise<Answer>((resolve, reject) => {
      const timer = setTimeout(() => {
        this.questions.delete(question)
        reject(new Error(late))
      }, ms)
      const question = { id, resolve, reject, timer }
      this.questions.add(question)
    })
  }

  /** An answer that nobody waits for, or no longer, changes nothing. */
  answer(id: Id, answer: Answer) {
    for (const question of this.take((open) => open.id === id)) question.resolve(answer)
  }

  answerAll(answer: Answer) {
    for (const question of this.take()) question.resolve(answer)
  }

  /** For an end of the link: no open question can be answered any more. */
  giveUp(reason: string) {
    for (const question of this.take()) question.reject(new Handled(reason))
  }

  private take(isMeant: (question: Question<Answer>) => boolean = () => true) {
    const taken = [...this.questions].filter(isMeant)
    for (const question of taken) {
      clearTimeout(question.timer)
      this.questions.delete(question)
    }
    return taken
  }
}
