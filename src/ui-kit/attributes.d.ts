/** Templates are checked strictly. These may stand on any component all the same: they reach its root element. */
import 'vue'

declare module 'vue' {
  interface HTMLAttributes {
    [name: `data-${string}`]: unknown
  }
  interface AllowedComponentProps extends Pick<
    HTMLAttributes,
    'inert' | 'lang' | 'role' | 'tabindex' | 'onKeydown' | 'onKeyup' | 'onPaste' | 'onSubmit'
  > {
    [name: `data${string}`]: unknown // `data-id` is checked as `dataId`
  }
}
