import { debugPrint } from '@/data/log'
import type { JsonMap } from '@/data/json'
import { asT, map } from '@/data/records'
import { SocketClient } from '@/net/socketClient'
import type { Cart } from '../cart/Cart'
import { FoodCart } from '../foodRecords'
import { reportSubmission } from './submission'

/** Milliseconds without a message after which the cart is loaded over HTTP. */
const responseTimeout = 3000

/** Synchronises a table's cart between phones, and reports when its order has been submitted. */
export class TableConnection {
  private readonly connection: ReturnType<SocketClient['connectWith']>
  private waiting?: ReturnType<typeof setTimeout>

  constructor(private readonly cart: Cart) {
    cart.connection = this
    this.expectCart()
    this.connection = SocketClient.instance.connectWith({
      secretKey: cart.place.secretKey ?? null,
      onOpen: () => {
        this.askForCart()
        this.send('appendState')
      },
      onMessage: (message) => this.receive(message),
      onError: debugPrint,
      onTaken: () => this.letGo(),
    })
  }

  askForCart() {
    const isSent = this.send('cartGet')
    if (isSent) this.expectCart()
    return isSent
  }

  /** The server responds with the new cart. */
  clearCart() {
    const isSent = this.send('cartClear')
    if (isSent) this.expectCart()
    return isSent
  }

  comeBack() {
    this.cart.connection = this
    this.connection.comeBack()
  }

  close() {
    this.letGo()
    this.connection.close()
  }

  private letGo() {
    clearTimeout(this.waiting)
    if (this.cart.connection === this) this.cart.connection = null
  }

  private expectCart() {
    clearTimeout(this.waiting)
    this.waiting = setTimeout(
      () => void this.cart.read(true).catch(() => this.cart.restoreCleared()),
      responseTimeout,
    )
  }

  private send(target: string) {
    const { shopId, isEatInShop, secretKey = null } = this.cart.place
    const data = { shopId, isEatInShop, secretKey }
    return SocketClient.instance.send(JSON.stringify({ module: 'FOOD_IN_SHOP', target, data }))
  }

  private receive({ target, data }: JsonMap) {
    if (target === 'cartGet') {
      const cart = asT(FoodCart, data)
      if (!cart) return
      clearTimeout(this.waiting)
      this.cart.update(cart)
    } else if (target === 'appendState' && asT(map, data)?.appendState === true) {
      reportSubmission(this.cart.place.shopId)
    }
  }
}
